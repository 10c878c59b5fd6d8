namespace Wemble.Map;

/// <summary>
/// Starts building the map when the map's scene opens. The scene must have opened its <see cref="MapStage"/> before. The map's systems run
/// until the scene closes.
/// </summary>
public sealed class MapInitializationStarter : Component
{
    protected override void Created() => MapServices.Current.Initializer.Initialize();

    protected override void Started()
    {
        // This starts the systems.
        Object.Add(new SystemUpdateHandler());
    }
}
