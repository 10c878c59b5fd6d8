namespace Wemble.Foundation;

/// <summary>Tells the rooms below the splash whether the player has passed the splash.</summary>
public sealed class StartGate
{
    public const string MapScene = "Plindo/Scenes/Meta";

    bool isOpen = true;

    /// <summary>False while the splash covers the map. The map's greetings wait until it is true.</summary>
    public static bool CanLoadGame { get => Run.Current.Get<StartGate>().isOpen; set => Run.Current.Get<StartGate>().isOpen = value; }
}
