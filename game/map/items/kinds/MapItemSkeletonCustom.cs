namespace Wemble.Map;

/// <summary>A puppet like <see cref="MapItemSkeleton"/>, but nobody has to wait for the end of its animations.</summary>
public sealed class MapItemSkeletonCustom(MapItemConfig config) : MapItemSkeleton(config)
{
    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        if (!Object.ActiveInTree) return;
        bool isFirstAnimationShared = Config.followItemSelection;  // by states 0 and 1
        int animation = isFirstAnimationShared ? Math.Max(0, state - 1) : state;
        PlayAnimation(animation);
        Object.Later(0, AnimationFinished);  // without waiting for the end of the animation
    }
}
