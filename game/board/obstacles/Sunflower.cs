using Wemble.Level;

namespace Wemble.Board;

/// <summary>A sunflower. Each hit opens it further, and the third one collects it.</summary>
[Tile(RuntimeTileType.Sunflower)]
public sealed class Sunflower : CellContent
{
    const int NeededHits = 3;
    HitCooldown cooldown = new(frames: 10);
    Puppet flower = null!;

    /// <summary>How often the flower has been hit.</summary>
    public int Layer { get; private set; }

    public override int HitsLeft => NeededHits - Layer;
    public override int BaseSortingLayer => 5 * Y + 14;  // unlike other items, those in lower rows are drawn over those in upper rows

    protected override void Created()
    {
        base.Created();
        flower = Content.Add(new Puppet("sunflower"));
    }

    /// <summary>The level gives the stage of the flower, from 1 for a closed one to 3.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        Layer = info.LayerCount is >= 1 and <= NeededHits ? info.LayerCount - 1 : 0;
        flower.Play(IdleAnimation, loop: true);
    }

    // The puppet has the animations 0, 2 and 4 for the flower at rest, and between them 1 and 3 for opening further.
    string IdleAnimation => $"{2 * Layer}";
    string OpeningAnimation => $"{2 * Layer - 1}";

    public override void ExtractRecent() => cooldown.StartForBrokenCover(Clock);

    public override void Hit(HitType type, MatchType colour)
    {
        if (Layer >= NeededHits) return;
        if (type == HitType.ForceToDestructItem) Leave();
        else if (cooldown.TryStart(Clock) && type is HitType.NeighbourItem or HitType.SpecialItem) OpenFurther();
    }

    void OpenFurther()
    {
        Layer++;
        Grid.PlaySound("GRASS_ELIMINATION");
        Grid.Visuals.PlayEffect("sunflower-opens", Object.Position);
        if (Layer == NeededHits)
        {
            Leave();
            return;
        }
        BringToFront(seconds: flower.Length(OpeningAnimation));
        flower.Play(OpeningAnimation, loop: false);
        flower.Queue(IdleAnimation, loop: true);
    }

    void Leave()
    {
        Layer = NeededHits;
        flower.Play("4", loop: true);  // the open flower
        Begin(FlyToTargetOrBurst("sunflower-petals"));
    }
}
