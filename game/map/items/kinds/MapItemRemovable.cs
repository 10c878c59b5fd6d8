using System.Numerics;
using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Litter, such as fallen leaves. When the player touches it, it disappears for good.</summary>
public sealed class MapItemRemovable(MapItemConfig config) : BaseMapItem(config)
{
    const int RemovedState = 1;
    const float RiseHeight = .5f;

    List<ItemPiece> pieces = [];

    /// <summary>How many pieces are fading out at the moment.</summary>
    int fadingCount;

    public override void Init()
    {
        pieces = Config.Looks.ConvertAll(MakePiece);
        base.Init();
    }

    public override void TouchDown()
    {
        if (GetCurrentState() == RemovedState) return;
        SetStateForFirstTime(RemovedState);
        MapItemPrefs.Save(Config.SaveKeyName, RemovedState);
    }

    /// <summary>Removes the litter: its pieces rise and fade out, each after a random delay.</summary>
    public override void SetStateForFirstTime(int state)
    {
        foreach (var piece in pieces)
        {
            fadingCount++;
            double delay = Run.VisualRandom.NextDouble() * .5;
            double seconds = delay + 1;  // a piece that starts later also moves more slowly
            if (!Config.disableYAnimation) piece.Thing.Item.MoveTo(Vector3.UnitY * RiseHeight, seconds).After(delay);
            piece.FadeTo(0, seconds).After(delay).OnEnd(() => OnFadedOut(piece));
        }
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    void OnFadedOut(ItemPiece piece)
    {
        fadingCount--;
        piece.Object.Active = false;
        AnimationFinished();
    }

    public override void UpdateSelectedItem(int state, bool playWithAnimation)
    {
        if (fadingCount > 0) return;  // OnFadedOut hides the pieces
        if (!IsAlreadySaved()) return;
        if (state == RemovedState) pieces.ForEach(piece => piece.Object.Active = false);
        AnimationFinished();
    }
}
