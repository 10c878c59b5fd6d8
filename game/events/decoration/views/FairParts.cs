using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The fair's icons on the map, and the parts that its dialogs share.</summary>
static class FairParts
{
    public const string IconName = "fair";

    // The size and position of the awning over a panel with this width. For narrower panels, everything is scaled down.
    const float PanelWidth = 1540, AwningWidth = 1640, AwningHeight = 330, AwningAbovePanel = 92, SpaceForAwningInPanel = 138;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    public static MapIcon MapIcon() => Part(IconName, new MapIcon("map-fair", DecorationEventMainPopup.Show)
    {
        IsThere = () => Fair.IsCurrentlyActivated,
        UpperText = () => FormatTime(Fair.TimeLeft),
        IsMarked = CanPlaceAnything,
    });

    public static MapIcon OfferIcon() => Part(name: "fair-offer", new MapIcon("map-fair-offer", ShowOffer)
    {
        IsThere = () => Fair.Offer.IsActive,
        UpperText = () => FormatTime(Fair.Offer.TimeLeft),
    });

    static bool CanPlaceAnything()
    {
        for (int i = 0; i < Fair.DecorationEventConfig.Steps.Count; i++)
        {
            if (Fair.CanPlace(i)) return true;
        }
        return false;
    }

    static void ShowOffer() =>
        MainContainer.PopupManager.ShowDialog<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);

    static string FormatTime(TimeSpan timeLeft) => TimeUtil.PresentTimeWithDayOrTime(TimeUtil.AtLeastZero(timeLeft));

    public static Counter Timer(Func<TimeSpan> timeLeft) =>
        Counter(Icon("clock", 74), Countdown(() => FormatTime(timeLeft()))).Wide(270).Named("timer");

    /// <summary>A panel with a title and a close button, under a striped awning like a market stall.</summary>
    public static LayersBox Stall(string title, float width, Action close, params ReadOnlySpan<Component?> parts)
    {
        float scale = width / PanelWidth;
        float awningTop = -AwningAbovePanel * scale;  // counted from the upper edge of the panel
        float spaceAboveParts = SpaceForAwningInPanel * scale + 44;
        var panel = Column(Theme.Gap, parts)
            .Pad(start: 60, top: spaceAboveParts, end: 60, bottom: 44)
            .On(picture: "panel")
            .Fill()
            .Named("panel");
        var awning = Icon("fair-awning").Size(AwningWidth * scale, AwningHeight * scale);
        return Layers(
            panel,
            awning.At(x: .5f, y: 0, dy: awningTop),
            Plaque(Look.Normal, title, 120).At(x: .5f, y: 0, dy: awningTop - 16),
            CloseButton(close).At(x: 1, y: 0, dx: 66, dy: awningTop - 20)).Wide(width);
    }

    /// <summary>
    /// A bar that fills as the player places decorations in the garden. Gifts stand along the bar, each at the number of decorations that
    /// it needs. The last gift stands at the end. Gifts that the player has reached by now are replaced by a tick.
    /// </summary>
    /// <param name="placedCount">How many decorations the bar shows. While the bar fills, this can be a fraction such as 2.5.</param>
    public static GiftBar ProgressBar(float width, Func<float> placedCount)
    {
        var gifts = Fair.DecorationEventConfig.Gifts;
        int decorationsForLastGift = gifts[^1].giftPlacement;

        var giftsOnBar = gifts.Select(gift =>
        {
            bool isReached = Fair.Prefs.CollectedMapItemCount >= gift.giftPlacement;
            return new BarGift(PlaceOnBar(gift.giftPlacement), gift.rewardItems, () => isReached)
            {
                Picture = gift.giftSpritePath, Size = 104, Caption = Digits(gift.giftPlacement), IsReplacedByTick = true,
            };
        });
        return GiftBar.Make(width, progress: () => PlaceOnBar(placedCount()), giftsOnBar, glides: false);

        // From 0 at the beginning of the bar to 1 at its end.
        float PlaceOnBar(float decorations) =>
            decorationsForLastGift > 0 ? Math.Clamp(decorations / decorationsForLastGift, 0, 1) : 0;
    }
}
