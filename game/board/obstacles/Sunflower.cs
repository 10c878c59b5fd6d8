using Wemble.Level;

namespace Wemble.Board;

/// <summary>Opens with every clear beside it and flies to the panel after the third.</summary>
[Tile(RuntimeTileType.Sunflower)]
public sealed class Sunflower : CellContent
{
    const int Stages = 3;
    HitCooldown cooldown = new(frames: 10);
    Puppet flower = null!;

    /// <summary>Hits taken.</summary>
    public int Layer { get; private set; }

    public override int HitsLeft => Stages - Layer;
    public override int BaseSortingLayer => 5 * Y + 14;

    protected override void Created()
    {
        base.Created();
        flower = Content.Add(new Puppet("sunflower"));
    }

    /// <summary>The level names the stage it begins with: 1 is closed.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        Layer = info.LayerCount is >= 1 and <= Stages ? info.LayerCount - 1 : 0;
        flower.Play($"{2 * Layer}", loop: true);
    }

    public override void ExtractRecent() => cooldown.Restart(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (Layer >= Stages) return;
        if (type == HitType.ForceToDestructItem) Leave();
        else if (cooldown.TryStart(Clock) && type is HitType.NeighbourItem or HitType.SpecialItem) OpenFurther();
    }

    void OpenFurther()
    {
        Layer++;
        Grid.PlaySound("GRASS_ELIMINATION");
        Grid.Visuals.PlayEffect("sunflower-opens", Object.Position);
        if (Layer == Stages)
        {
            Leave();
            return;
        }
        BringToFront(flower.Length($"{2 * Layer - 1}"));
        flower.Play($"{2 * Layer - 1}", loop: false);
        flower.Queue($"{2 * Layer}", loop: true);
    }

    void Leave()
    {
        Layer = Stages;
        flower.Play("4", loop: true);
        Begin(FlyToTargetOrBurst("sunflower-petals"));
    }
}
