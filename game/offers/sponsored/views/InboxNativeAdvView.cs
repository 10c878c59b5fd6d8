using Wemble.AdsAnalytics;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>A sponsor's row below the day's tasks: all of it takes the tap. Its place stays empty until its picture has come.</summary>
sealed class InboxNativeAdvView(InboxNativeAdvContainer offer) : View
{
    const float BetweenSigns = 900;

    bool isShown;

    public static Component? Make(InboxNativeAdvContainer offer) => !offer.IsOpen && !offer.IsComing ? null
        : Layers(Part("sponsor", new InboxNativeAdvView(offer)).Fill()).Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);

    protected override void Frame()
    {
        if (isShown || !offer.IsOpen) return;
        isShown = true;
        AdjustEvents.Sponsor<SponsorTaskBarViewEvent>(offer.Event.LiveOpsId);
        Rebuild();
    }

    protected override Component Build() => !isShown ? Space() : Layers(
        Icon(offer.BackGroundSprite).Size(TaskManagerItem.Width, TaskManagerItem.Height),
        Column(0, White(offer.Title, 46), White(offer.Description, 30).Spoken())).Tap(offer.Visit).Down(0).Named("sponsor row");

    static Label White(string words, float size) => ExternalText(words).Sized(size).Coloured(Theme.White, Theme.Ink).OneLine().Wide(BetweenSigns);
}
