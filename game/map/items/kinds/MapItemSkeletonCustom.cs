namespace Wemble.Map;

/// <summary>Nobody waits for its animation; it may count them from its first slot.</summary>
public sealed class MapItemSkeletonCustom(MapItemConfig config) : MapItemSkeleton(config)
{
    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        if (!Object.ActiveInTree) return;
        Play(Config.followItemSelection ? Math.Max(0, index - 1) : index, playWithAnimation);
        Object.Later(0, AnimationFinished);
    }
}
