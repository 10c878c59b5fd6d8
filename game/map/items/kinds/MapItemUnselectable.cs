namespace Wemble.Map;

/// <summary>An item that always looks the same. It hops when the player touches it.</summary>
public sealed class MapItemUnselectable(MapItemConfig config) : MapItemSceneObject(config)
{
    protected override bool IsShown(int look, int state) => true;
    public override void TouchDown() => PieceOf(0)?.Bounce();
}
