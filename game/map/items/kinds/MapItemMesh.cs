namespace Wemble.Map;

/// <summary>An item that always hops when the player touches it, even if it can't be changed.</summary>
public sealed class MapItemMesh(MapItemConfig config) : MapItemSceneObject(config)
{
    public override void TouchDown() => Bounce();
}
