namespace Wemble.Map;

/// <summary>On the map's scene, whose <see cref="MapStage"/> is open: has the map built, and lets its systems run while the scene stands.</summary>
public sealed class MapInitializationStarter : Component
{
    protected override void Created() => MapServices.Current.Initializer.Initialize();

    /// <summary>Not sooner: the scene that this one replaces stops the systems when it goes.</summary>
    protected override void Started() => Object.Add(new SystemUpdateHandler());
}
