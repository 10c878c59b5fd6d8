using Wemble.Level;

namespace Wemble.Board;

/// <summary>A wooden crate of one to five layers: each move beside it takes one.</summary>
[Tile(RuntimeTileType.Crate, Pooled = 40)]
public class CrateTile() : LayeredItem(frames: 20)
{
    protected const int MostLayers = 5;
    Sprite crate = null!;

    public override bool CanFall => false;
    protected virtual string PictureName => "crate";

    protected override void Created()
    {
        base.Created();
        crate = AddPicture($"{PictureName}-1");
    }

    /// <summary>Levels give 1 to 5; a crate of any other number goes at its next hit.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        LayerCount = info.LayerCount is >= 1 and <= MostLayers ? info.LayerCount : 1;
        ShowLayers();
    }

    void ShowLayers() => ShowPicture($"{LayerCount}");
    protected void ShowPicture(string stage) => crate.Picture = Run.Get<Pictures>().Of($"{PictureName}-{stage}");

    public override void PlayHitAudio() => Grid.PlaySound("WOOD_BOX");
    public override void PlayHitAnimation() => Burst("crate-breaks");

    protected override void ShowLostLayer()
    {
        bool isOuter = LayerCount > 2;
        Grid.PlaySound(isOuter ? "CRATE_LAYER_FOUR" : "WOOD_BOX_LAYER");
        Grid.Visuals.PlayEffect(isOuter ? "crate-iron" : "crate-chips", Object.Position);
        Jolt(wider: .12f, flatter: .1f, seconds: .25);
        ShowLayers();
    }

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
