namespace Wemble.Foundation;

/// <summary>The way from the splash to the map, for the rooms below both.</summary>
public sealed class StartGate
{
    public const string MapScene = "Plindo/Scenes/Meta";

    bool isOpen = true;

    /// <summary>False while the splash covers the map: what greets the player there waits for it.</summary>
    public static bool CanLoadGame { get => Run.Current.Get<StartGate>().isOpen; set => Run.Current.Get<StartGate>().isOpen = value; }
}
