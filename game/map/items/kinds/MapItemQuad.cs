namespace Wemble.Map;

/// <summary>On a map of flat pictures a quad is a sprite.</summary>
public sealed class MapItemQuad(MapItemConfig config) : MapItemSprite(config);
