using Wemble.Ui;

namespace Wemble.Map;

/// <summary>Litter: a touch sweeps it away for good.</summary>
public sealed class MapItemRemovable(MapItemConfig config) : BaseMapItem(config)
{
    const int Gone = 1;

    List<ItemPiece> pieces = [];
    int leaving;

    public override void Init()
    {
        pieces = Config.Looks.ConvertAll(Make);
        base.Init();
    }

    public override void TouchDown()
    {
        if (GetCurrentState() == Gone) return;
        SetStateForFirstTime(Gone);
        MapItemPrefs.Save(Config.SaveKeyName, Gone);
    }

    public override void SetStateForFirstTime(int index)
    {
        foreach (var piece in pieces)
        {
            leaving++;
            double delay = Run.VisualRandom.NextDouble() * .5;
            if (!Config.disableYAnimation) piece.Thing.Item.MoveTo(new(0, .5f, 0), delay + 1).After(delay);
            piece.FadeTo(0, delay + 1).After(delay).OnEnd(() => Finish(piece));
        }
        PlindoAudio.Play(AudioLibrary.REMOVING);
    }

    void Finish(ItemPiece piece)
    {
        leaving--;
        piece.Object.Active = false;
        AnimationFinished();
    }

    public override void UpdateSelectedItem(int index, bool playWithAnimation)
    {
        if (leaving > 0 || !IsAlreadySaved()) return;
        if (index == Gone) pieces.ForEach(piece => piece.Object.Active = false);
        AnimationFinished();
    }
}
