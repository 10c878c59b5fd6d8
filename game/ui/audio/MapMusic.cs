namespace Wemble.Ui;

/// <summary>On a scene: the tune of the map sounds while the player is there.</summary>
public sealed class MapMusic : Component
{
    protected override void Started() => Begin(Play());

    static IEnumerator<Wait> Play()
    {
        while (!StartGate.CanLoadGame) yield return Wait.Frame;
        PlindoMusic.PlayMusicMeta(1);
    }

    /// <summary>The opening leaves it to the map, which is there already.</summary>
    protected override void Destroyed()
    {
        if (Run.Root.FindBelow<MapMusic>() == null) PlindoMusic.StopMusicMeta();
    }
}
