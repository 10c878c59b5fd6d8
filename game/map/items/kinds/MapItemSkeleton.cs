namespace Wemble.Map;

/// <summary>A puppet with an animation for each state, in the order in which the puppet lists them.</summary>
public class MapItemSkeleton(MapItemConfig config) : BaseMapItem(config)
{
    protected Puppet Puppet { get; private set; } = null!;

    public override void Init()
    {
        Puppet = MakePiece(Config.Looks[0]).Thing.Puppet!;
        base.Init();
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        double seconds = PlayAnimation(state);
        Object.Later(seconds, AnimationFinished);
    }

    /// <summary>Repeats the animation with this number. If there is none, the puppet goes on with its current animation.</summary>
    /// <returns>The length of the animation in seconds.</returns>
    protected double PlayAnimation(int index)
    {
        string? name = Puppet.Animations.ElementAtOrDefault(index);
        if (name == null) return 0;
        Puppet.Clear();
        Puppet.Play(name, loop: true, EngineSkeletonService.Track);
        return Puppet.Length(name);
    }
}
