using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>What the fair's screens share, and its two icons.</summary>
static class FairParts
{
    public const string IconName = "fair";

    // The awning's drawing, and the panel that it was drawn for.
    const float AwningWidth = 1640, AwningHeight = 330, PanelWidth = 1540, AwningAbove = 92, AwningReach = 138;

    static DecorationEventContainer Fair => DecorationEventContainer.Current;

    public static MapIcon MapIcon() => Part(IconName, new MapIcon("map-fair", DecorationEventMainPopup.Show)
    {
        IsThere = () => Fair.IsCurrentlyActivated,
        Timer = () => Left(Fair.TimeLeft),
        IsMarked = IsAnythingAffordable,
    });

    public static MapIcon OfferIcon() => Part("fair-offer", new MapIcon("map-fair-offer", ShowOffer)
    {
        IsThere = () => Fair.Offer.IsActive,
        Timer = () => Left(Fair.Offer.TimeLeft),
    });

    static bool IsAnythingAffordable()
    {
        for (int i = 0; i < Fair.DecorationEventConfig.Steps.Count; i++)
            if (Fair.CanPlace(i)) return true;
        return false;
    }

    static void ShowOffer() => MainContainer.PopupManager.ShowDialog<DecorationEventSpecialOfferPopup>(DecorationEventSpecialOfferPopup.Path);

    static string Left(TimeSpan span) => TimeUtil.PresentTimeWithDayOrTime(TimeUtil.AtLeastZero(span));

    public static Counter Timer(Func<TimeSpan> left) => Counter(Icon("clock", 74), Countdown(() => Left(left()))).Wide(270).Named("timer");

    /// <summary>A panel under a striped awning.</summary>
    public static LayersBox Stall(string title, float width, Action close, params ReadOnlySpan<Component?> parts)
    {
        float scale = width / PanelWidth;
        var panel = Column(Theme.Gap, parts).Pad(60, AwningReach * scale + 44, 60, 44).On("panel").Fill().Named("panel");
        return Layers(
            panel,
            Icon("fair-awning", AwningWidth * scale).Size(AwningWidth * scale, AwningHeight * scale).At(.5f, 0, 0, -AwningAbove * scale),
            Plaque(Look.Normal, title, 120).At(.5f, 0, 0, -AwningAbove * scale - 16),
            CloseButton(close).At(1, 0, 66, -AwningAbove * scale - 20)).Wide(width);
    }

    /// <param name="placed">Moves between two counts while the bar fills.</param>
    /// <param name="given">The gifts up to this count wear a tick.</param>
    public static GiftBar Progress(float width, Func<float> placed, Func<int> given)
    {
        var gifts = Fair.DecorationEventConfig.Gifts;
        float Share(float count) => gifts[^1].giftPlacement > 0 ? Math.Clamp(count / gifts[^1].giftPlacement, 0, 1) : 0;
        return GiftBar.Make(width, () => Share(placed()), glides: false, gifts: gifts.Select(gift =>
            new BarGift(Share(gift.giftPlacement), gift.rewardItems, () => given() >= gift.giftPlacement)
            {
                Picture = gift.giftSpritePath, Size = 104, Caption = Digits(gift.giftPlacement),
            }));
    }
}
