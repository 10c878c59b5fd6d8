namespace Wemble.Map;

/// <summary>An item whose new look fades in when the player has bought it.</summary>
public class MapItemSprite(MapItemConfig config) : MapItemSceneObject(config)
{
    public override void SetStateForFirstTime(int state) => PieceOf(state)?.FadeIn(delay: .3);
}
