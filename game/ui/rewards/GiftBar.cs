using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A gift on a <see cref="GiftBar"/>.</summary>
/// <param name="Share">Where it stands: 0 to 1.</param>
/// <param name="IsGiven">Asked in every frame.</param>
public sealed record BarGift(float Share, IReadOnlyList<RewardItem> Rewards, Func<bool> IsGiven)
{
    public string Picture { get; init; } = "gift-blue-1";
    public float Size { get; init; } = 92;

    /// <summary>A figure or another part in place of the picture.</summary>
    public Func<Component>? Face { get; init; }

    /// <summary>Below it: the count that earns it.</summary>
    public string? Caption { get; init; }

    /// <summary>In place of the bubble: for a gift that waits to be taken. False: the bubble after all.</summary>
    public Func<bool>? TryClaim { get; init; }
}

/// <summary>A bar with gifts along it. A tap on one shows what is in it; the next one beckons, and those given wear a tick.</summary>
public sealed class GiftBar : Component
{
    const float TickShare = .46f, WordsInset = 30;
    const double BeckonEvery = 3.2, TickSeconds = .35;

    sealed record Stop(BarGift Gift, Component Place, Component Face, Component Tick);

    readonly List<Stop> stops = [];
    Stop? told;
    ProgressRewardBubble? bubble;

    /// <summary>For a bar at the upper edge of the screen.</summary>
    public bool BubblesOpenDownward { get; set; }

    /// <param name="share">0 to 1; it glides there, unless <paramref name="glides"/> is false because the caller moves it.</param>
    /// <param name="words">On the bar, where it begins.</param>
    public static GiftBar Make(float width, Func<float> share, IEnumerable<BarGift> gifts, Func<string>? words = null, float height = 56,
        bool glides = true)
    {
        var made = new GiftBar();
        var bar = Bar(width, share, height: height);
        return Part("gift bar", made).Size(width, height).Holding([
            glides ? bar : bar.WithoutGliding(),
            words == null ? null : WhiteText("", height * .62f, ButtonLook.Gold.Outline).Shows(words, w => w).At(0, .5f, WordsInset, -2),
            .. Each(gifts, gift => made.Stand(gift, width, height))]);
    }

    /// <summary>Its picture, to let a gift dialog's box come from there.</summary>
    public Component FaceOf(BarGift gift) => stops.First(stop => ReferenceEquals(stop.Gift, gift)).Face;

    /// <summary>How far along the bar a gift stands: the last one on its end, not beyond it.</summary>
    public static float OffsetOnBar(float share, float width, float height) => Math.Min(share * width, width - height * .6f);

    Component Stand(BarGift gift, float width, float height)
    {
        var face = gift.Face?.Invoke() ?? Icon(gift.Picture, gift.Size);
        var tick = Tick(gift.Size * TickShare).At(1, 1, 6, 4);
        var place = Layers(face, tick, gift.Caption == null ? null : Caption(gift.Caption).Sized(28).OneLine().At(.5f, 1, 0, 38));
        place.Size(gift.Size, gift.Size).At(0, .5f, OffsetOnBar(gift.Share, width, height) - gift.Size / 2, -gift.Size * .08f).Named($"gift {stops.Count + 1}");
        var stop = new Stop(gift, place, face, tick);
        stops.Add(stop);
        return place.Tap(() => Tapped(stop));
    }

    protected override void Created() => stops.ForEach(stop => stop.Tick.Object.Active = stop.Gift.IsGiven());
    protected override void Enabled() => Begin(Beckon());

    protected override void LateFrame()
    {
        foreach (var stop in stops)
        {
            bool isGiven = stop.Gift.IsGiven();
            if (isGiven == stop.Tick.Object.Active) continue;
            stop.Tick.Object.Active = isGiven;
            stop.Tick.GrowIn(TickSeconds).With(Ease.OutBack);
        }
    }

    IEnumerator<Wait> Beckon()
    {
        while (true)
        {
            yield return Wait.Seconds(BeckonEvery);
            if (stops.Where(stop => !stop.Gift.IsGiven()).MinBy(stop => stop.Gift.Share) is { } next) Hop(next.Face);
        }
    }

    /// <summary>The bar has reached it.</summary>
    public void Hop(BarGift gift) => Hop(FaceOf(gift));

    void Hop(Component face)
    {
        face.Object.StopMotion(this, complete: true);
        face.Object.Punch(new Vector3(.16f, .22f, 0), .6, swings: 3).Named(this);
    }

    void Tapped(Stop stop)
    {
        if (stop == told || stop.Gift.IsGiven() || stop.Gift.TryClaim?.Invoke() == true) return;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        bubble.OrNullIfGone()?.CloseBubble();
        told = stop;
        bubble = ProgressRewardBubble.Show(stop.Place, stop.Gift.Rewards, () => told = null, BubblesOpenDownward);
    }
}
