using Tavrin.Base.Utility.Extensions;

namespace Wemble.Foundation;

/// <summary>Pull a list past its end and let go, and it is loaded anew. The sign for that appears with the pull.</summary>
/// <param name="scrollRect">On the same object.</param>
public abstract class RefreshRequestDetectorScrollView(ScrollBox scrollRect, Block refreshIndicator) : Component
{
    const float RefreshRequestNeededDragAmount = .9f;

    Action onRefreshRequested = () => { };

    public void Setup(Action refreshRequested) => onRefreshRequested = refreshRequested;

    /// <param name="beyond">How far the list is pulled: negative at the top.</param>
    /// <returns>0 to 1.</returns>
    protected abstract float GetNormalizedDragAmount(float beyond);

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

/// <summary>Pulled down at the top.</summary>
public sealed class RefreshRequestDetectorScrollViewFromTop(ScrollBox scrollRect, Block refreshIndicator)
    : RefreshRequestDetectorScrollView(scrollRect, refreshIndicator)
{
    public float scrollRectContentMinPosToStartRefreshRequest = -70, scrollRectContentMaxPosToStartRefreshRequest = -20;

    protected override float GetNormalizedDragAmount(float beyond) =>
        1 - beyond.Normalize(scrollRectContentMinPosToStartRefreshRequest, scrollRectContentMaxPosToStartRefreshRequest);
}

/// <summary>Pulled up at the bottom: the sign is there all at once, since the bounds stand the wrong way round.</summary>
public sealed class RefreshRequestDetectorScrollViewFromBottom(ScrollBox scrollRect, Block refreshIndicator)
    : RefreshRequestDetectorScrollView(scrollRect, refreshIndicator)
{
    public float scrollRectContentMinPosToStartRefreshRequest = 70, scrollRectContentMaxPosToStartRefreshRequest = 20;

    protected override float GetNormalizedDragAmount(float beyond) =>
        beyond.Normalize(scrollRectContentMinPosToStartRefreshRequest, scrollRectContentMaxPosToStartRefreshRequest);
}
