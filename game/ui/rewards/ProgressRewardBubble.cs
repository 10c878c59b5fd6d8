using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// A bubble that lists the rewards in a gift. It pops out of the gift's picture and usually closes by itself after a few seconds.
/// </summary>
/// <param name="closedOffset">The offset from the bubble's place to the picture. It moves there when it closes.</param>
public sealed class ProgressRewardBubble(Component bubble, Vector2 closedOffset) : Component
{
    const double OpenSeconds = .3, CloseSeconds = .25;
    const float Gap = 44, PictureSize = 90;

    /// <summary>The distance between the bubble's middle and its tail, as a share of its width.</summary>
    const float TailFromMiddle = .35f;

    Action? onClosedByItself;

    /// <param name="closed">Called when the bubble has closed after its time or by the Escape key, not when the caller closes it.</param>
    /// <param name="downward">Whether the bubble opens below the picture. Used at the upper edge of the screen.</param>
    /// <param name="seconds">After how long it closes by itself. Infinity: it stays open until the caller closes it.</param>
    /// <param name="words">A line of text below the rewards.</param>
    public static ProgressRewardBubble Show(
        Component picture, IReadOnlyList<RewardItem> rewards, Action closed,
        bool downward = false, double seconds = 4, string? words = null)
    {
        float distance = picture.Layout().Size.Y + Gap;
        float offset = downward ? distance : -distance;
        float width = rewards.Count * PictureSize * InventoryReward.WidthShare + 2 * Gap;
        var tail = downward ? Tail.Up : HasRoomBeside(picture, width) ? Tail.DownStart : Tail.DownEnd;
        float sidewaysOffset = tail switch  // so that the tail points at the picture
        {
            Tail.DownStart => width * TailFromMiddle,
            Tail.DownEnd => -width * TailFromMiddle,
            _ => 0,
        };
        ProgressRewardBubble made = null!;
        var box = picture.Object.Find<Box>() ?? picture.Object.Add(new LayersBox());
        // The box calls this function inside Add, so "made" is set afterwards.
        box.Add(() =>
        {
            var cells = Row(0, Each(rewards, reward => InventoryReward.Make(reward, PictureSize)));
            var bubble = Bubble(Column(8, cells, words == null ? null : Caption(words)), tail)
                .Wide(width).At(.5f, downward ? 0 : 1, sidewaysOffset, offset);
            bubble.Object.Add(new Block { Layer = 1 });  // draws it in front of the parts beside the picture
            made = bubble.Object.Add(new ProgressRewardBubble(bubble, closedOffset: new(0, -offset)) { onClosedByItself = closed });
            return [bubble];
        });
        made.Open(seconds);
        return made;
    }

    /// <summary>
    /// Whether the screen has room for a bubble that begins at the picture. Otherwise the bubble must end there.
    /// </summary>
    static bool HasRoomBeside(Component picture, float width)
    {
        var canvas = picture.Object.FindAbove<Canvas>()!;
        float distanceFromMiddle = picture.Run.Get<Reading>().Unmirrored(canvas.Object.ToLocal(picture.Object.WorldPosition).X);
        return distanceFromMiddle + width * (TailFromMiddle + .5f) <= canvas.Size.X / 2;
    }

    void Open(double seconds)
    {
        Object.Scale = default;
        bubble.Layout().Offset = closedOffset;
        Object.ScaleTo(1, OpenSeconds).With(Ease.OutBack);
        bubble.Slide(Vector2.Zero, OpenSeconds).With(Ease.OutBack);
        Object.Later(seconds, CloseByItself);
        Object.Add(new ClosesBeforeDialog(CloseByItself));  // the Escape key closes the bubble first, and the dialog only afterwards
    }

    void CloseByItself() => CloseBubble(onClosedByItself);

    /// <param name="closed">Called when the bubble has gone.</param>
    public void CloseBubble(Action? closed = null)
    {
        Object.StopMotion();
        bubble.Slide(closedOffset, CloseSeconds).With(Ease.InBack);
        Object.ScaleTo(0, CloseSeconds).With(Ease.InBack).OnEnd(() =>
        {
            Object.Destroy();
            closed?.Invoke();
        });
    }
}
