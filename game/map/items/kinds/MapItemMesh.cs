namespace Wemble.Map;

/// <summary>It hops under every finger, whether it can be changed or not.</summary>
public sealed class MapItemMesh(MapItemConfig config) : MapItemSceneObject(config)
{
    public override void TouchDown() => Bounce();
}
