namespace Wemble.Map;

/// <summary>An item that is built up in stages. Each state shows its own look together with the looks of all earlier states.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    /// <summary>
    /// Whether the next new look appears without an animation, because another one was animated before. A fade sets this until the map
    /// closes, so an item fades in only one look. A drop sets it only until the drop has ended.
    /// </summary>
    bool hasPlayedAnimation;

    protected override bool IsShown(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        base.UpdateSelectedItem(index, playWithAnimation);
        if (index == 0) return;  // the first look is visible in all states, so it never appears anew
        if (!playWithAnimation || hasPlayedAnimation) return;
        var newPiece = PieceOf(index);
        if (newPiece == null) return;
        hasPlayedAnimation = true;  // only the end of a drop resets this, so an item fades in only one new look
        if (Config.hasSpriteFadeAnimation) newPiece.FadeIn(delay: 0);
        if (Config.hasSceneObjectDropAnimation) newPiece.Drop(fallSeconds: 1).OnEnd(() => hasPlayedAnimation = false);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int index) { }
}
