namespace Wemble.Map;

/// <summary>An item that is built up in stages. Each state shows its own look together with the looks of all earlier states.</summary>
public class MapItemState(MapItemConfig config) : MapItemSceneObject(config)
{
    bool hasFadedIn, isDropping;

    protected override bool IsShown(int look, int state) => look <= state;

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        base.UpdateSelectedItem(state, playWithAnimation);
        if (state == 0) return;  // the default look has no animation
        var newPiece = PieceOf(state);
        if (newPiece == null || !playWithAnimation) return;

        if (Config.hasSpriteFadeAnimation) FadeInOnce(newPiece);
        if (Config.hasSceneObjectDropAnimation) Drop(newPiece);
    }

    /// <summary>Only the first new piece fades in. Later ones appear at once.</summary>
    void FadeInOnce(ItemPiece piece)
    {
        if (hasFadedIn) return;
        hasFadedIn = true;
        piece.FadeIn(delay: 0);
    }

    void Drop(ItemPiece piece)
    {
        if (isDropping) return;
        isDropping = true;
        piece.Drop(fallSeconds: 1).OnEnd(() => isDropping = false);
    }

    public override void Bounce() { }
    public override void SetStateForFirstTime(int state) { }  // UpdateSelectedItem plays the animations
}
