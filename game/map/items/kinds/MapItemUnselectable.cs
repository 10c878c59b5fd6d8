namespace Wemble.Map;

/// <summary>One look for ever.</summary>
public sealed class MapItemUnselectable(MapItemConfig config) : MapItemSceneObject(config)
{
    protected override bool IsSeen(int look, int state) => true;
    public override void TouchDown() => LookOf(0)?.Bounce();
}
