using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A nest with eggs below a string of light bulbs. Each hit lets one egg fly to the target panel.</summary>
[Tile(RuntimeTileType.EggBasket)]
public sealed class BulbLightString : BigItem
{
    // Where the eggs lie, relative to the centre of the nest. The egg at the first place leaves last.
    static readonly ImmutableArray<Vector3> placesInNest =
        [new(0, -.37f, 0), new(-.48f, -.35f, 0), new(.48f, -.35f, 0), new(-.24f, -.2f, 0), new(.24f, -.2f, 0)];

    Puppet nest = null!;
    int eggCount = 1, eggsInFlight;

    public override int HitsLeft => eggCount;

    protected override void Created()
    {
        base.Created();
        nest = Content.Add(new Puppet("light-string"));
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        eggCount = Math.Max(1, info.LayerCount);
        ShowEggs();
    }

    /// <summary>Plays the animation of the nest with this number of eggs. There is one for each number from 1 to 5.</summary>
    void ShowEggs() => nest.Play($"{Math.Min(eggCount, placesInNest.Length)}");

    /// <summary>
    /// The string of light bulbs hangs over a nest with eggs. A hit by a special item, or by items next to the nest, frees one egg.
    /// </summary>
    public override void Hit(HitType type, MatchType colour)
    {
        if (eggCount <= 0) return;
        bool canFreeEgg = type is HitType.NeighbourItem or HitType.SpecialItem;
        if (!canFreeEgg) return;
        eggCount--;
        var placeInNest = placesInNest[eggCount % placesInNest.Length];  // a level may put more eggs into the nest than it has places
        ReleaseEgg(Object.Position + ContentOffset + placeInNest);
        if (eggCount > 0)
        {
            Jolt(wider: .08f, flatter: .08f, seconds: .25);
            ShowEggs();
        }
        else HitItem();  // removes the empty nest
    }

    public override void PlayHitAnimation() => Burst("nest-breaks");

    /// <summary>
    /// Lets an egg fly to the target panel from the nest, which lies below the string of light bulbs. If no target needs the egg, its shell
    /// breaks.
    /// </summary>
    void ReleaseEgg(Vector3 eggPosition)
    {
        Grid.PlaySound("EGG");
        if (!Grid.Targets.CanAcceptAsTarget(ItemType.Egg, MatchType.None))
        {
            Grid.Visuals.PlayEffect("shell", eggPosition);
            return;
        }
        double delay = .3 * eggsInFlight;  // several eggs leave one after another
        eggsInFlight++;
        Flyer.Create(Grid, eggPosition, "egg").Add(new FlyingEgg(Grid, delay, onArrived: () => eggsInFlight--));
    }
}
