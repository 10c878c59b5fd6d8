namespace Wemble.Map;

/// <summary>Built up in stages: a stage shows with all before it.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    bool hasPlayedAnimation;

    protected override bool IsSeen(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        base.UpdateSelectedItem(index, playWithAnimation);
        if (index == 0 || !playWithAnimation || hasPlayedAnimation || LookOf(index) is not { } stage) return;
        hasPlayedAnimation = true;
        if (Config.hasSpriteFadeAnimation) stage.FadeIn(after: 0);
        if (Config.hasSceneObjectDropAnimation) stage.Drop(fallSeconds: 1).OnEnd(() => hasPlayedAnimation = false);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int index) { }
}
