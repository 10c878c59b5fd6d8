namespace Wemble.Ui;

/// <summary>Plays the music of the map while the scene with this component is open.</summary>
public sealed class MapMusic : Component
{
    protected override void Started() => Begin(Play());

    static IEnumerator<Wait> Play()
    {
        while (!StartGate.CanLoadGame) yield return Wait.Frame;  // the splash still covers the map
        PlindoMusic.PlayMusicMeta(targetVolume: 1);
    }

    /// <summary>
    /// Stops the music, unless another open scene has this component too. When the intro closes, the map is already open, so the music
    /// plays on.
    /// </summary>
    protected override void Destroyed()
    {
        if (Run.Root.FindBelow<MapMusic>() == null) PlindoMusic.StopMusicMeta();
    }
}
