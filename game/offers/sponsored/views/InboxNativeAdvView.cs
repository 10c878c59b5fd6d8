using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// The row of a sponsor's offer below the day's tasks. The player can click anywhere on it. Until the sponsor's picture is loaded, the row
/// is empty.
/// </summary>
sealed class InboxNativeAdvView(InboxNativeAdvContainer offer) : View
{
    const float TextWidth = 900;

    bool isShown;

    /// <returns>Null if there is no offer.</returns>
    public static Component? Make(InboxNativeAdvContainer offer)
    {
        if (!offer.IsOpen && !offer.IsLoading) return null;
        var row = Part("sponsor", new InboxNativeAdvView(offer));
        return Layers(row.Fill()).Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);
    }

    protected override void Frame()
    {
        if (isShown || !offer.IsOpen) return;
        isShown = true;
        AdjustEvents.Sponsor<SponsorTaskBarViewEvent>(offer.Event.LiveOpsId);
        Rebuild();
    }

    protected override Component Build() => !isShown ? Space() : Layers(
        Icon(offer.BackGroundSprite).Size(TaskManagerItem.Width, TaskManagerItem.Height),
        Column(0, White(offer.Title, 46), White(offer.Description, 30).InSpeechFont())).Tap(offer.Visit).AtTop().Named("sponsor row");

    static Label White(string words, float size) =>
        ExternalText(words).Sized(size).Coloured(Theme.White, Theme.Ink).OneLine().Wide(TextWidth);
}
