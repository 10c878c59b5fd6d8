namespace Wemble.Map;

/// <summary>The same as a sprite item, because all things on this map are flat pictures.</summary>
public sealed class MapItemQuad(MapItemConfig config) : MapItemSprite(config);
