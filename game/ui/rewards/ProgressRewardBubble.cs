using System.Numerics;
using Wemble.Inventory;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Pops out of a picture, lists the rewards behind it, and closes itself after a while.</summary>
public sealed class ProgressRewardBubble(Component bubble, Vector2 away) : Component
{
    const double OpenSeconds = .3, CloseSeconds = .25;
    const float Gap = 44, PictureSize = 90, TailFromMiddle = .35f;

    Action? closedByTime;

    /// <param name="closed">Called when its time has run out or Escape has closed it, not when its maker does.</param>
    /// <param name="downward">For pictures at the upper edge.</param>
    /// <param name="words">A line below the rewards.</param>
    public static ProgressRewardBubble Show(Component picture, IReadOnlyList<RewardItem> rewards, Action closed, bool downward = false, double seconds = 4, string? words = null)
    {
        float beyond = picture.Seat().Size.Y + Gap;
        float width = rewards.Count * PictureSize * InventoryReward.WidthShare + 2 * Gap;
        ProgressRewardBubble made = null!;
        var box = picture.Object.Find<Box>() ?? picture.Object.Add(new LayersBox());
        box.Add(() =>
        {
            var cells = Row(0, Each(rewards, reward => InventoryReward.Make(reward, PictureSize)));
            var bubble = Bubble(Column(8, cells, words == null ? null : Caption(words)), downward ? Tail.Up : Tail.DownStart)
                .Wide(width).At(.5f, downward ? 0 : 1, downward ? 0 : width * TailFromMiddle, downward ? beyond : -beyond);
            made = bubble.Object.Add(new ProgressRewardBubble(bubble, new(0, downward ? -beyond : beyond)) { closedByTime = closed });
            return [bubble];
        });
        made.Open(seconds);
        return made;
    }

    void Open(double seconds)
    {
        Object.Scale = default;
        bubble.Seat().Offset = away;
        Object.ScaleTo(1, OpenSeconds).With(Ease.OutBack);
        bubble.Slide(Vector2.Zero, OpenSeconds).With(Ease.OutBack);
        Object.Later(seconds, CloseByItself);
        Object.Add(new ClosesBeforeDialog(CloseByItself));
    }

    void CloseByItself() => CloseBubble(closedByTime);

    public void CloseBubble(Action? closed = null)
    {
        Object.StopMotion();
        bubble.Slide(away, CloseSeconds).With(Ease.InBack);
        Object.ScaleTo(0, CloseSeconds).With(Ease.InBack).OnEnd(() =>
        {
            Object.Destroy();
            closed?.Invoke();
        });
    }
}
