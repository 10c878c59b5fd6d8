namespace Wemble.Map;

/// <summary>
/// A puppet like <see cref="MapItemSkeleton"/>, but a change of its state counts as finished at once, not after the animation.
/// </summary>
public sealed class MapItemSkeletonCustom(MapItemConfig config) : MapItemSkeleton(config)
{
    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        if (!Object.ActiveInTree) return;

        bool isFirstAnimationForState1 = Config.followItemSelection;
        int animation = isFirstAnimationForState1 ? Math.Max(0, index - 1) : index;
        PlayAnimation(animation, playWithAnimation);
        Object.Later(0, AnimationFinished);
    }
}
