using Wemble.Level;

namespace Wemble.Board;

/// <summary>A wooden crate with one to five layers.</summary>
[Tile(RuntimeTileType.Crate, Pooled = 40)]
public class CrateTile() : LayeredItem(cooldownFrames: 20)
{
    const int MaxLayers = 5;
    Sprite crate = null!;

    public override bool CanFall => false;
    protected virtual string PictureName => "crate";

    protected override void Created()
    {
        base.Created();
        crate = AddPicture($"{PictureName}-1");
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        LayerCount = info.LayerCount is >= 1 and <= MaxLayers ? info.LayerCount : 1;
        ShowLayers();
    }

    void ShowLayers() => ShowPicture($"{LayerCount}");
    protected void ShowPicture(string stage) => crate.Picture = Run.Get<Pictures>().Of($"{PictureName}-{stage}");

    public override void PlayHitAudio() => Grid.PlaySound("WOOD_BOX");
    public override void PlayHitAnimation() => Burst("crate-breaks");

    protected override void ShowLostLayer()
    {
        bool wasIronLayer = LayerCount > 2;  // the fourth and the fifth layer are of iron
        Grid.PlaySound(wasIronLayer ? "CRATE_LAYER_FOUR" : "WOOD_BOX_LAYER");
        Grid.Visuals.PlayEffect(wasIronLayer ? "crate-iron" : "crate-chips", Object.Position);
        Jolt(wider: .12f, flatter: .1f, seconds: .25);
        ShowLayers();
    }

    public override void DestroyWithDelay() => ReturnToPoolWhenHidden();
}
