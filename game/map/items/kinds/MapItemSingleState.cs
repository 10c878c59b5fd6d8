namespace Wemble.Map;

/// <summary>An item that arrives with the animations of <see cref="MapItemState"/>, but shows only the look of the current state.</summary>
public sealed class MapItemSingleState(MapItemConfig config) : MapItemState(config)
{
    protected override bool IsShown(int look, int state) => look == state;
}
