using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The horizontally scrolling view of a track. It can show one speech bubble above a part of the track, and closes it when the player
/// scrolls.
/// </summary>
/// <param name="makeParts">Makes everything on the track, from back to front. It must pass each part through <see cref="Put"/>.</param>
sealed class PassPath(float length, float height, Func<PassPath, IEnumerable<Component?>> makeParts) : View
{
    const float VisibleMargin = 80, TailRoom = 26;

    /// <summary>If the track has moved by more pixels than this, the player has scrolled it.</summary>
    const float ScrollTolerance = 4;
    const double BubbleFade = .3, BubbleSeconds = 4.3;

    readonly List<(Component Part, float Left, float Right)> parts = [];
    LayersBox bubbleLayer = null!;
    Component? bubble;
    float scrollPositionOfBubble;

    public ScrollBox ScrollBox { get; private set; } = null!;

    protected override Component Build()
    {
        parts.Clear();
        return Layers(
            ScrollBox = ScrollSideways(Layers([.. makeParts(this)]).Size(length, height)).Fill(),
            bubbleLayer = Layers().Fill()).Fill();
    }

    /// <summary>
    /// Places the centre of a part at this point of the track. The part is only active while it is near the visible section.
    /// </summary>
    public Component Put(Component part, float x, float y, float width)
    {
        var holder = Layers(part.At(.5f, .5f)).Size(width, 0).At(0, 0, x - width / 2, y);
        parts.Add((holder, x - width / 2 - VisibleMargin, x + width / 2 + VisibleMargin));
        return holder;
    }

    /// <summary>
    /// Scrolls smoothly until this point of the track is in the middle, or as near to it as the ends allow. Stops when the player scrolls.
    /// </summary>
    /// <param name="isSilent">False: the track ticks while it scrolls.</param>
    public Tween ScrollTo(float x, double seconds, bool isSilent = false)
    {
        Object.StopMotion(this);  // stops an earlier ScrollTo
        float lastPosition = ScrollBox.ScrollPosition;
        bool isMovedByPlayer = false;
        return Object.Animate(ScrollBox.ScrollPosition, ScrollBox.GetSnapToPositionToBringChildIntoView(x), seconds, position =>
        {
            isMovedByPlayer |= Math.Abs(ScrollBox.ScrollPosition - lastPosition) > ScrollTolerance;
            if (isMovedByPlayer) return;
            if (!isSilent) PlindoAudio.Play(AudioLibrary.SeasonPass_Scroll_2);  // a short tick, played again in each frame
            ScrollBox.ScrollTo((float)position);
            lastPosition = ScrollBox.ScrollPosition;
        }).With(Ease.InOutSine).Named(this);
    }

    protected override void LateFrame()
    {
        if (ScrollBox == null) return;  // not built yet
        float visibleLeft = ScrollBox.ScrollPosition;
        float visibleRight = visibleLeft + Math.Max(ScrollBox.Layout().Size.X, Theme.ScreenWidth);
        foreach (var (part, left, right) in parts) part.Object.Active = right > visibleLeft && left < visibleRight;
        if (Math.Abs(visibleLeft - scrollPositionOfBubble) > ScrollTolerance) CloseBubble();
    }

    /// <summary>Shows for a few seconds what a chest on the track contains.</summary>
    /// <param name="times">The amounts are multiplied by this number.</param>
    public void ShowChest(Component chest, IEnumerable<RewardItem> items, int times = 1)
    {
        var shown = ShowBubble(chest, MakeBubble).Object;
        var fade = shown.Add(new Block { Alpha = 0 });  // its Alpha applies to the whole bubble
        shown.Sequence()
            .Then(shown.Animate(0, 1, BubbleFade, alpha => fade.Alpha = (float)alpha))
            .Pause(BubbleSeconds - BubbleFade)  // BubbleSeconds count from the start until the bubble begins to fade out
            .Then(shown.Animate(1, 0, BubbleFade, alpha => fade.Alpha = (float)alpha))
            .OnEnd(CloseBubble);

        Component MakeBubble()
        {
            var speechBubble = Bubble(ChestRewardItem.List(items, times));
            var tail = Icon("speech-tail-down").At(x: .5f, y: 1, dy: 28);
            return speechBubble.Holding(tail);
        }
    }

    /// <summary>Shows a bubble above the centre of a part of the track, and closes the bubble that was there before.</summary>
    public Component ShowBubble(Component target, Func<Component> makeBubble)
    {
        CloseBubble();
        var targetPosition = bubbleLayer.Object.ToLocal(target.Object.WorldPosition);
        var layerSize = bubbleLayer.Layout().Size;
        float x = Run.Get<Reading>().Unmirrored(targetPosition.X);  // At() counts x in reading direction
        float maxX = layerSize.X / 2 - 250;  // keeps the bubble on the screen
        float y = -targetPosition.Y - layerSize.Y / 2 - 3 * TailRoom;  // the bubble's tail ends above the target's centre
        bubble = bubbleLayer.AddPart(() => Layers(makeBubble()).At(.5f, 1, Math.Clamp(x, -maxX, maxX), y));
        bubble.Object.Add(new ClosesBeforeDialog(CloseBubble));
        scrollPositionOfBubble = ScrollBox.ScrollPosition;
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        return bubble;
    }

    public void CloseBubble()
    {
        bubble?.Object.Destroy();
        bubble = null;
    }
}
