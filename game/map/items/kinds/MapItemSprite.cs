namespace Wemble.Map;

/// <summary>An item that fades in when the player has bought its first look.</summary>
public class MapItemSprite(MapItemConfig config) : MapItemSceneObject(config)
{
    public override void SetStateForFirstTime(int state) => PieceOf(state)?.FadeIn(delay: .3);
}
