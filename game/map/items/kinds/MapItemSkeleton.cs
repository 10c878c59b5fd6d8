namespace Wemble.Map;

/// <summary>A puppet whose states are its animations, in their order. A state that has none changes nothing.</summary>
public class MapItemSkeleton(MapItemConfig config) : BaseMapItem(config)
{
    const double MixSeconds = .5;

    protected Puppet Puppet { get; private set; } = null!;

    public override void Init()
    {
        Puppet = Make(Config.Looks[0]).Thing.Puppet!;
        base.Init();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation) => Object.Later(Play(index, playWithAnimation), AnimationFinished);

    /// <returns>Its length.</returns>
    protected double Play(int index, bool isMixed)
    {
        if (Puppet.Animations.ElementAtOrDefault(index) is not { } name) return 0;
        Puppet.Clear(mix: isMixed ? MixSeconds : 0);
        Puppet.Play(name, loop: true, EngineSkeletonService.Track);
        return Puppet.Length(name);
    }
}
