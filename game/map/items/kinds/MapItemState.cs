namespace Wemble.Map;

/// <summary>An item that is built up in stages. Each state shows its own look together with the looks of all earlier states.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    /// <summary>Whether new states appear without an animation. This begins with the first animation and ends only after a drop.</summary>
    bool skipsAnimation;

    protected override bool IsShown(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        base.UpdateSelectedItem(index, playWithAnimation);
        if (index == 0 || !playWithAnimation || skipsAnimation) return;
        var newPiece = PieceOf(index);
        if (newPiece == null) return;
        skipsAnimation = true;  // states that follow appear without an animation, until this one has dropped
        if (Config.hasSpriteFadeAnimation) newPiece.FadeIn(delay: 0);
        if (Config.hasSceneObjectDropAnimation) newPiece.Drop(fallSeconds: 1).OnEnd(() => skipsAnimation = false);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int index) { }
}
