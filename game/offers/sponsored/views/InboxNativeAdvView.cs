using Wemble.AdsAnalytics;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>A sponsor's row below the day's tasks: all of it takes the tap.</summary>
static class InboxNativeAdvView
{
    const float BetweenSigns = 900;

    public static Component? Make(InboxNativeAdvContainer offer)
    {
        if (!offer.IsOpen) return null;
        AdjustEvents.Sponsor<SponsorTaskBarViewEvent>(offer.Model.LiveOpsId);
        var words = Column(0, White(offer.Title, 46), White(offer.Description, 30).Spoken());
        var row = Layers(Icon(offer.BackGroundSprite).Size(TaskManagerItem.Width, TaskManagerItem.Height), words).Tap(offer.Visit).Named("sponsor row");
        return Layers(row.Down(0)).Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);
    }

    static Label White(string words, float size) => Outside(words).Sized(size).Coloured(Theme.White, Theme.Ink).OneLine().Wide(BetweenSigns);
}
