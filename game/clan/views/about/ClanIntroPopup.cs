using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Introduces the teams. It opens once, when the player has reached the level from which teams can be joined.</summary>
public sealed class ClanIntroPopup : ClanPopup
{
    public const string Path = "popups/clan-intro";

    protected override void OnCreated()
    {
        base.OnCreated();
        ClanPrefs.ShowClanIntroPopupDone = true;
    }

    protected override Component Build() => Layers(
        Space().Fill().Tap(Close).Named("beside"),
        Figure("mrs-teaglass", 520, "happy").At(.5f, .5f, -680, 210),
        Figure("agha-joon", 560, "happy").At(.5f, .5f, 680, 190),
        Panel(Look.Normal, LocalizationTerms.Clan.Title, Close,
            Icon("tea-for-two"),
            Speech(LocalizationTerms.Clan.Intro.Text).Sized(38).Wide(660),
            ClanParts.JoiningGift(),
            Button(LocalizationTerms.Clan.Buttons.JoinTeam.Title, OpenTeams).AtLeast(420).Named("go on"))
            .Tap(() => { })).Fill();  // otherwise a tap on the panel would close the dialog

    static void OpenTeams()
    {
        MainContainer.PopupManager.RequestPopupForced(() => ClanContainer.Current.Open());  // before other dialogs that wait
        RemoveAll();
    }
}
