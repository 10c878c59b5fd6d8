namespace Wemble.Map;

/// <summary>Its first look fades in.</summary>
public class MapItemSprite(MapItemConfig config) : MapItemSceneObject(config)
{
    public override void SetStateForFirstTime(int index) => LookOf(index)?.FadeIn(after: .3);
}
