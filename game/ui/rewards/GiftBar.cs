using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A gift on a <see cref="GiftBar"/>.</summary>
/// <param name="Share">Its place on the bar, from 0 to 1.</param>
/// <param name="IsGiven">Returns whether the player has received the gift. Called in every frame.</param>
public sealed record BarGift(float Share, IReadOnlyList<RewardItem> Rewards, Func<bool> IsGiven)
{
    public string Picture { get; init; } = "gift-blue-1";
    public float Size { get; init; } = 92;

    /// <summary>Makes a figure or another part that is shown in place of the picture.</summary>
    public Func<Component>? Face { get; init; }

    /// <summary>A text below the gift, such as the number of points that the player needs for it.</summary>
    public string? Caption { get; init; }

    /// <summary>Whether the check mark replaces the picture. Otherwise it stands at the picture's corner.</summary>
    public bool IsReplacedByTick { get; init; }
}

/// <summary>
/// A progress bar with gifts on it. A tap on a gift shows what it contains. From time to time the next gift gets larger for a moment.
/// Received gifts have a check mark.
/// </summary>
public sealed class GiftBar : Component
{
    const float TickShare = .46f, LargeTickShare = .7f, WordsInset = 30;
    const double SecondsBetweenBumps = 3.2, TickSeconds = .35;

    /// <param name="Place">The part at the gift's place on the bar. It contains the picture and the check mark.</param>
    /// <param name="Face">The picture.</param>
    /// <param name="Tick">The check mark.</param>
    sealed record Entry(BarGift Gift, Component Place, Component Face, Component Tick);

    readonly List<Entry> entries = [];

    /// <summary>The gift whose content is shown in the bubble.</summary>
    Entry? entryWithBubble;
    ProgressRewardBubble? bubble;

    /// <summary>Set to true for a bar at the upper edge of the screen.</summary>
    public bool BubblesOpenDownward { get; set; }

    /// <param name="progress">Returns the progress, from 0 to 1.</param>
    /// <param name="words">Returns a text that stands at the beginning of the bar.</param>
    /// <param name="glides">Whether the bar glides to a new progress. False if the caller's value already moves smoothly.</param>
    public static GiftBar Make(float width, Func<float> progress, IEnumerable<BarGift> gifts, Func<string>? words = null, float height = 56,
        bool glides = true)
    {
        var giftBar = new GiftBar();
        var bar = Bar(width, progress, height: height);
        return Part("gift bar", giftBar).Size(width, height).Holding([
            glides ? bar : bar.WithoutGliding(),
            words == null ? null : WhiteText("", height * .62f, ButtonLook.Gold.Outline).Shows(words, w => w).At(0, .5f, WordsInset, -2),
            .. Each(gifts, gift => giftBar.AddEntry(gift, width, height))]);
    }

    /// <summary>The picture of a gift. Pass it to the gift's dialog, so that the box there comes from its place on the bar.</summary>
    public Component FaceOf(BarGift gift) => EntryOf(gift).Face;

    /// <summary>The part with the picture of a gift and its check mark.</summary>
    public Component PlaceOf(BarGift gift) => EntryOf(gift).Place;

    Entry EntryOf(BarGift gift) => entries.First(entry => ReferenceEquals(entry.Gift, gift));

    /// <summary>
    /// The distance of a gift from the beginning of the bar. A gift at the end doesn't stand beyond the bar's round end.
    /// </summary>
    public static float OffsetOnBar(float share, float width, float height) => Math.Min(share * width, width - height * .6f);

    Component AddEntry(BarGift gift, float width, float height)
    {
        var face = gift.Face?.Invoke() ?? Icon(gift.Picture, gift.Size);
        var tick = gift.IsReplacedByTick ? Tick(gift.Size * LargeTickShare).At(.5f, .5f) : Tick(gift.Size * TickShare).At(1, 1, 6, 4);
        var place = Layers(face, tick, gift.Caption == null ? null : Caption(gift.Caption).Sized(28).OneLine().At(.5f, 1, 0, 38));
        place.Size(gift.Size, gift.Size)
            .At(0, .5f, OffsetOnBar(gift.Share, width, height) - gift.Size / 2, -gift.Size * .08f)
            .Named($"gift {entries.Count + 1}");
        var entry = new Entry(gift, place, face, tick);
        entries.Add(entry);
        return place.Tap(() => OnTapped(entry));
    }

    protected override void Created() => entries.ForEach(entry => ShowTick(entry, entry.Gift.IsGiven()));
    protected override void Enabled() => Begin(BumpNextGiftRepeatedly());

    /// <summary>Shows the check mark of a gift as soon as the player has received it.</summary>
    protected override void LateFrame()
    {
        foreach (var entry in entries)
        {
            bool isGiven = entry.Gift.IsGiven();
            if (isGiven == entry.Tick.Object.Active) continue;
            ShowTick(entry, isGiven);
            entry.Tick.GrowIn(TickSeconds).With(Ease.OutBack);
        }
    }

    static void ShowTick(Entry entry, bool isShown)
    {
        entry.Tick.Object.Active = isShown;
        if (entry.Gift.IsReplacedByTick) entry.Face.Object.Active = !isShown;
    }

    /// <summary>Every few seconds, draws attention to the first gift that the player hasn't received.</summary>
    IEnumerator<Wait> BumpNextGiftRepeatedly()
    {
        while (true)
        {
            yield return Wait.Seconds(SecondsBetweenBumps);
            var next = entries.Where(entry => !entry.Gift.IsGiven()).MinBy(entry => entry.Gift.Share);
            next?.Face.Object.Punch(new Vector3(.16f, .22f, 0), .6, swings: 3);
        }
    }

    /// <summary>Shows the content of a gift in a bubble.</summary>
    void OnTapped(Entry entry)
    {
        if (entry == entryWithBubble || !entry.Face.Object.Active) return;  // a check mark has replaced the picture
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        CloseBubble();
        entryWithBubble = entry;
        bubble = ProgressRewardBubble.Show(entry.Place, entry.Gift.Rewards, () => entryWithBubble = null, BubblesOpenDownward);
    }

    /// <summary>Closes the bubble with the content of a gift, if there is one.</summary>
    public void CloseBubble()
    {
        bubble.OrNullIfGone()?.CloseBubble();
        entryWithBubble = null;
    }
}
