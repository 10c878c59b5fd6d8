using Wemble.Level;

namespace Wemble.Board;

/// <summary>A bud that opens at the first clear beside it and is picked at the second.</summary>
[Tile(RuntimeTileType.Blossom)]
public sealed class Blossom() : LayeredItem(frames: 10)
{
    Puppet flower = null!;

    public override int BaseSortingLayer => 20;

    protected override void Created()
    {
        base.Created();
        flower = Content.Add(new Puppet("blossom"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        LayerCount = info.LayerCount == 2 ? 1 : 2;
        if (LayerCount == 1) flower.Play("2", loop: true);
    }

    public override void PlayHitAudio() => Grid.PlaySound("BLOSSOM_ELIMINATION");
    public override void PlayHitAnimation() => Burst("blossom-petals");

    protected override void ShowLostLayer()
    {
        Grid.PlaySound("BLOSSOM_ACTIVATION");
        Grid.Visuals.PlayEffect("blossom-opens", Object.Position);
        flower.Play("1", loop: false);
        flower.Queue("2", loop: true);
    }
}
