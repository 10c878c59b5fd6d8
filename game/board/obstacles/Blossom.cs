using Wemble.Level;

namespace Wemble.Board;

/// <summary>A flower bud. The first hit opens it, and the second one collects the flower.</summary>
[Tile(RuntimeTileType.Blossom)]
public sealed class Blossom() : LayeredItem(cooldownFrames: 10)
{
    Puppet flower = null!;

    public override int BaseSortingLayer => 20;

    protected override void Created()
    {
        base.Created();
        flower = Content.Add(new Puppet("blossom"));
    }

    /// <summary>The level gives the stage: 2 is a flower that is open already, and needs only one hit.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        LayerCount = info.LayerCount == 2 ? 1 : 2;
        if (LayerCount == 1) flower.Play("2", loop: true);  // the open flower
    }

    public override void PlayHitAudio() => Grid.PlaySound("BLOSSOM_ELIMINATION");
    public override void PlayHitAnimation() => Burst("blossom-petals");

    protected override void ShowLostLayer()
    {
        Grid.PlaySound("BLOSSOM_ACTIVATION");
        Grid.Visuals.PlayEffect("blossom-opens", Object.Position);
        flower.Play("1", loop: false);  // it opens
        flower.Queue("2", loop: true);
    }
}
