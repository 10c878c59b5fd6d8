namespace Wemble.Foundation;

/// <summary>Tells the rooms below the splash whether the player has passed the splash.</summary>
public sealed class StartGate
{
    /// <summary>The path of the map's scene. It stands here because lower rooms open the map too.</summary>
    public const string MapScene = "Plindo/Scenes/Meta";

    bool isOpen = true;  // stays true in runs without a splash

    /// <summary>False while the splash covers the map. The map's greetings wait until it is true.</summary>
    public static bool CanLoadGame { get => Run.Current.Get<StartGate>().isOpen; set => Run.Current.Get<StartGate>().isOpen = value; }
}
