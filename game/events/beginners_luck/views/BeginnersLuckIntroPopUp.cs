using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Explains beginner's luck. It is the greeting when the event begins, and opens when the player taps the event's icon.</summary>
public sealed class BeginnersLuckIntroPopUp : BeginnersLuckPopup
{
    public const string Path = "popups/beginners-luck-intro";

    protected override Component Build()
    {
        int chestIndex = Math.Min(BeginnersLuckPrefs.CurrentChestIndex, Luck.Config.milestones.Count - 1);  // all chests may be full
        return WithHazelnut(Panel(Look.Normal, LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.Title, CloseSelf,
            Row(30, Icon("luck-medal", 180), NextArrow(90), Part("chest", new LuckChest(chestIndex, Luck.MedalCount, size: 260)))
                .Inset().Wide(790),
            Speech(LocalizationTerms.Meta.Popup.BeginnersLuck.BeginnersLuckIntroduction.DescriptionText).Sized(40).Wide(760),
            Button(LocalizationTerms.General.Utils.PlayNow, Play).AtLeast(420).Named("play-now"),
            Space(height: 4)).Wide(900).Holding(InfoButton(BeginnersLuckInfo.Show).At(0, 0, -14, -24)));
    }

    static void Play() => MetaContainer.MetaGameController?.CloseAllDialogAndShowLevelStart();
}
