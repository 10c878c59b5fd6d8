using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The dialog of the sponsor's offer on the map. It shows the sponsor's picture and text, and the reward for a visit.</summary>
public sealed class TavrinNativeAdPopup : BasePopup
{
    public const string Path = "popups/sponsor";

    const float TextWidth = 780;

    /// <summary>Called when the player has visited the sponsor.</summary>
    public Action? Visited { get; set; }

    TavrinNativeAdContainer Offer => Run.Get<TavrinNativeAdContainer>();

    protected override Component Build()
    {
        var panel = Panel(Look.Normal, Offer.Title, Close,
            Icon(Offer.LoadedImage).Size(720, 400).Tap(Visit).Named("poster"),
            ExternalText(Offer.Description, lines: 2).InSpeechFont().Sized(42).Wide(TextWidth),
            Row(Theme.Gap,
                Row(12, Icon(Offer.LoadedRewardIcon, 72), Text(Digits(Offer.Model.RewardAmount)).Sized(52).OneLine()).Inset(),
                Button(ExternalText(ServerWords.TranslateIfTerm(Offer.Model.ADButtonTitle)), Visit).Wide(440).Named("visit")),
            Speech(LocalizationTerms.Film.StandIn).Sized(Theme.Small).Coloured(Theme.SoftInk)).Wide(900);
        // The title is the sponsor's text, not one of the game's own. Mark its labels as such.
        foreach (var title in panel.Object.FindAllBelow<Label>().Where(label => label.Text == Offer.Title))
            title.IsWrittenByOthers = true;
        return panel;
    }

    void Visit()
    {
        Offer.Visit();
        Visited?.Invoke();
    }
}
