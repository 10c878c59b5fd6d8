namespace Wemble.Map;

/// <summary>An item that is built up in stages. Each state shows its own look together with the looks of all earlier states.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    /// <summary>Whether the next new look may appear with an animation.</summary>
    bool canAnimate = true;

    protected override bool IsShown(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        base.UpdateSelectedItem(index, playWithAnimation);
        if (index == 0) return;  // the first look is visible in all states, so it never appears anew
        if (!playWithAnimation || !canAnimate) return;
        var newPiece = PieceOf(index);
        if (newPiece == null) return;

        canAnimate = false;
        if (Config.hasSpriteFadeAnimation) newPiece.FadeIn(delay: 0);
        if (Config.hasSceneObjectDropAnimation) newPiece.Drop(fallSeconds: 1).OnEnd(() => canAnimate = true);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int index) { }
}
