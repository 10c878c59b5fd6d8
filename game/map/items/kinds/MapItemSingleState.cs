namespace Wemble.Map;

/// <summary>Comes like a stage, and shows alone.</summary>
public sealed class MapItemSingleState(MapItemConfig config) : MapItemState(config)
{
    protected override bool IsSeen(int look, int state) => look == state;
}
