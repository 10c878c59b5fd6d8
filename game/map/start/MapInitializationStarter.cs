namespace Wemble.Map;

/// <summary>Starts building the map when the map's scene opens. The scene must have opened its <see cref="MapStage"/> before.</summary>
public sealed class MapInitializationStarter : Component
{
    protected override void Created() => MapServices.Current.Initializer.Initialize();
    protected override void Started() => Object.Add(new SystemUpdateHandler());  // runs the map's systems until the scene closes
}
