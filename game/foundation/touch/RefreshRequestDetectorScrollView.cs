using Tavrin.Base.Utility.Extensions;

namespace Wemble.Foundation;

/// <summary>
/// Reloads a list when the player pulls it past its end and lets go. An indicator fades in while the player pulls.
/// </summary>
/// <param name="scrollRect">The list. It must be on the same object.</param>
public abstract class RefreshRequestDetectorScrollView(ScrollBox scrollRect, Block refreshIndicator) : Component
{
    const float RefreshRequestNeededDragAmount = .9f;

    Action onRefreshRequested = () => { };

    public void Setup(Action refreshRequested) => onRefreshRequested = refreshRequested;

    /// <param name="overscroll">How far the list is pulled past its end. Negative at the top of the list.</param>
    /// <returns>From 0 (not pulled) to 1 (pulled far enough).</returns>
    protected abstract float GetNormalizedDragAmount(float overscroll);

    protected override void Created()
    {
        refreshIndicator.Alpha = 0;
        var drag = scrollRect.Object.Find<DragArea>()!;
        drag.Dragged += _ => refreshIndicator.Alpha = GetNormalizedDragAmount(scrollRect.Overscroll);
        drag.Released += _ => OnEndDrag();
    }

    void OnEndDrag()
    {
        refreshIndicator.Alpha = 0;
        if (GetNormalizedDragAmount(scrollRect.Overscroll) > RefreshRequestNeededDragAmount) onRefreshRequested();
    }
}

/// <summary>Reloads the list when the player pulls it down at its top.</summary>
public sealed class RefreshRequestDetectorScrollViewFromTop(ScrollBox scrollRect, Block refreshIndicator)
    : RefreshRequestDetectorScrollView(scrollRect, refreshIndicator)
{
    public float scrollRectContentMinPosToStartRefreshRequest = -70, scrollRectContentMaxPosToStartRefreshRequest = -20;

    protected override float GetNormalizedDragAmount(float overscroll) =>
        1 - overscroll.Normalize(scrollRectContentMinPosToStartRefreshRequest, scrollRectContentMaxPosToStartRefreshRequest);
}

/// <summary>
/// Reloads the list when the player pulls it up at its bottom. The indicator doesn't fade in but appears at once, because the minimum
/// position below is greater than the maximum.
/// </summary>
public sealed class RefreshRequestDetectorScrollViewFromBottom(ScrollBox scrollRect, Block refreshIndicator)
    : RefreshRequestDetectorScrollView(scrollRect, refreshIndicator)
{
    public float scrollRectContentMinPosToStartRefreshRequest = 70, scrollRectContentMaxPosToStartRefreshRequest = 20;

    protected override float GetNormalizedDragAmount(float overscroll) =>
        overscroll.Normalize(scrollRectContentMinPosToStartRefreshRequest, scrollRectContentMaxPosToStartRefreshRequest);
}
