namespace Wemble.Map;

/// <summary>An item that is built up in stages. Each state shows its own look together with the looks of all earlier states.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    /// <summary>If true, new looks appear without an animation.</summary>
    bool hasPlayedAnimation;

    protected override bool IsShown(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        base.UpdateSelectedItem(index, playWithAnimation);
        if (index == 0) return;  // the first look is visible in all states, so it never appears anew
        if (!playWithAnimation || hasPlayedAnimation) return;
        var newPiece = PieceOf(index);
        if (newPiece == null) return;

        // An item fades in only one look while the map is open. It drops every new look, unless another one is still dropping.
        hasPlayedAnimation = true;
        if (Config.hasSpriteFadeAnimation) newPiece.FadeIn(delay: 0);
        if (Config.hasSceneObjectDropAnimation) newPiece.Drop(fallSeconds: 1).OnEnd(() => hasPlayedAnimation = false);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int index) { }
}
