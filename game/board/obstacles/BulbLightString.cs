using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A nest of lights: every touching clear lets an egg go.</summary>
[Tile(RuntimeTileType.EggBasket)]
public sealed class BulbLightString : BigItem
{
    // Middles of the eggs in the nest, in cells from its own middle: the last one to go first.
    static readonly ImmutableArray<Vector3> places = [new(0, -.37f, 0), new(-.48f, -.35f, 0), new(.48f, -.35f, 0), new(-.24f, -.2f, 0), new(.24f, -.2f, 0)];

    Puppet nest = null!;
    int layers = 1, eggsInFlight;

    public override int HitsLeft => layers;

    protected override void Created()
    {
        base.Created();
        nest = Content.Add(new Puppet("light-string"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        layers = Math.Max(1, info.LayerCount);
        ShowLayers();
    }

    void ShowLayers() => nest.Play($"{Math.Min(layers, places.Length)}");

    /// <summary>Without a window: a group that touches two of its cells takes two layers.</summary>
    public override void Hit(HitType type, MatchType colour)
    {
        if (layers <= 0 || type is not (HitType.NeighbourItem or HitType.SpecialItem)) return;
        layers--;
        LetEggGo(Object.Position + Middle + places[layers % places.Length]);
        if (layers > 0)
        {
            Jolt(wider: .08f, flatter: .08f, seconds: .25);
            ShowLayers();
        }
        else HitItem(canChangeTarget: true);
    }

    public override void PlayHitAnimation() => Burst("nest-breaks");

    void LetEggGo(Vector3 place)
    {
        Grid.PlaySound("EGG");
        if (!Grid.Targets.CanAcceptAsTarget(ItemType.Egg, MatchType.None)) Grid.Visuals.PlayEffect("shell", place);
        else Flyer.Create(Grid, place, "egg").Add(new FlyingEgg(Grid, delay: .3 * eggsInFlight++, () => eggsInFlight--));
    }
}
