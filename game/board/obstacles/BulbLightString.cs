using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A nest with eggs below a string of light bulbs. Each hit lets one egg fly to the target panel.</summary>
[Tile(RuntimeTileType.EggBasket)]
public sealed class BulbLightString : BigItem
{
    // Where the eggs lie, relative to the centre of the nest. The egg at the first position leaves last.
    static readonly ImmutableArray<Vector3> eggPositions =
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
    void ShowEggs() => nest.Play($"{Math.Min(eggCount, eggPositions.Length)}");

    /// <summary>This item is a nest with eggs, decorated with a string of light bulbs. Each hit lets one egg out.</summary>
    public override void Hit(HitType type, MatchType colour)
    {
        if (eggCount <= 0) return;
        bool canFreeEgg = type is HitType.NeighbourItem or HitType.SpecialItem;
        if (!canFreeEgg) return;
        eggCount--;
        var eggPosition = eggPositions[eggCount % eggPositions.Length];  // a level may put more eggs into the nest than it has places
        ReleaseEgg(Object.Position + ContentOffset + eggPosition);
        if (eggCount > 0)
        {
            Jolt(wider: .08f, flatter: .08f, seconds: .25);
            ShowEggs();
        }
        else HitItem();  // removes the empty nest
    }

    public override void PlayHitAnimation() => Burst("nest-breaks");

    /// <summary>
    /// Lets an egg fly to the target panel, out of the nest below the string of light bulbs. If no target needs the egg, its shell breaks.
    /// </summary>
    /// <param name="position">Where the egg lies in the nest.</param>
    void ReleaseEgg(Vector3 position)
    {
        Grid.PlaySound("EGG");
        if (!Grid.Targets.CanAcceptAsTarget(ItemType.Egg, MatchType.None))
        {
            Grid.Visuals.PlayEffect("shell", position);
            return;
        }
        double delay = .3 * eggsInFlight;  // several eggs leave one after another
        eggsInFlight++;
        Flyer.Create(Grid, position, "egg").Add(new FlyingEgg(Grid, delay, onArrived: () => eggsInFlight--));
    }
}
