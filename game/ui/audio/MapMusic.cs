using Wemble.Host;

namespace Wemble.Ui;

/// <summary>On a scene: the tune of the map sounds while the scene stands.</summary>
public sealed class MapMusic : Component
{
    protected override void Started() => PlindoMusic.PlayMusicMeta(1);
    protected override void Destroyed() => PlindoMusic.StopMusicMeta();
}
