namespace Wemble.Map;

/// <summary>A puppet like <see cref="MapItemSkeleton"/>, but nobody has to wait for the end of its animations.</summary>
public sealed class MapItemSkeletonCustom(MapItemConfig config) : MapItemSkeleton(config)
{
    /// <summary>Plays the animation of the new state. The player needn't wait for its end.</summary>
    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        if (!Object.ActiveInTree) return;

        // In some items, states 0 and 1 share the first animation.
        bool isFirstAnimationShared = Config.followItemSelection;
        int animation = isFirstAnimationShared ? Math.Max(0, index - 1) : index;
        PlayAnimation(animation, hasTransition: playWithAnimation);
        Object.Later(0, AnimationFinished);
    }
}
