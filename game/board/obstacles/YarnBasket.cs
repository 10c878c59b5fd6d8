using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// A basket with coloured balls of yarn. Clearing a group beside it takes out a ball of the group's colour. A special takes out the top
/// ball, once for each of the basket's cells that it hits.
/// </summary>
[Tile(RuntimeTileType.YarnBasket)]
public sealed class YarnBasket : BigItem
{
    sealed record Ball(MatchType Colour, SceneObject Object);

    // Where the balls lie, from the bottom up: pixels in the basket's picture of 256 by 256, converted to cells from its centre.
    static readonly ImmutableArray<Vector3> positionsBottomUp =
        [.. new (float X, float Y)[] { (60, 108), (128, 104), (196, 108), (128, 50), (68, 60), (188, 60) }
            .Select(pixel => new Vector3((pixel.X - 128) / 128, (128 - pixel.Y) / 128, 0))];

    const float BallSize = .72f;

    HitCooldown cooldown = new(frames: 5);
    readonly List<Ball> balls = [];  // from the top of the basket to the bottom

    /// <summary>Held by each ball that is flying to the target panel.</summary>
    readonly Busy flights = new("yarn on its way");
    bool isEmpty;

    public IEnumerable<MatchType> BallColours => balls.Select(ball => ball.Colour);
    public override int HitsLeft => balls.Count;

    /// <summary>None, because only the balls count for targets.</summary>
    public override ItemType ItemType => ItemType.None;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("yarn-basket"));
        Content.Add(new Puppet("yarn-basket-front") { Order = positionsBottomUp.Length + 1 });  // covers the lower part of the balls
    }

    /// <summary>Fills the basket with the balls that the level lists. A ball without a colour gets a random one.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        // The level lists the balls from the bottom of the basket to the top, but `balls` begins at the top.
        for (int i = info.ContentColors.Count - 1; i >= 0; i--)
        {
            var colour = info.ContentColors[i];
            if (colour == MatchType.None) colour = Grid.LevelBuilder.GenerateRandomSolidColorCellInfo().TileColor;
            int place = i % positionsBottomUp.Length;  // if there are more balls than places, some lie over others
            int order = positionsBottomUp.Length - place;  // the lower balls are in front of the upper ones
            var ball = new SceneObject("ball", Content) { Position = positionsBottomUp[place], Scale = new(BallSize, BallSize, 1) };
            ball.Add(new Sprite { Picture = Run.Get<Pictures>().Of($"yarn-{colour.ColourName()}"), Order = order });
            balls.Add(new(colour, ball));
        }
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (isEmpty) return;
        bool isSpecial = type == HitType.SpecialItem;
        if (!isSpecial)
        {
            if (type != HitType.NeighbourItem) return;
            if (!cooldown.TryStart(Clock)) return;  // a group that touches two cells of the basket takes out only one ball
        }
        var ball = isSpecial ? balls.FirstOrDefault() : balls.Find(b => b.Colour == colour);
        if (ball != null) TakeOut(ball);
        if (balls.Count == 0) Begin(Leave());
    }

    void TakeOut(Ball ball)
    {
        balls.Remove(ball);
        Grid.PlaySound("YARN");
        if (Grid.Targets.CanAcceptAsTarget(ItemType.YarnItem, ball.Colour)) Begin(FlyToTarget(ball));
        else
        {
            Grid.Visuals.PlayEffect("yarn-gone", Grid.BoardRoot.ToLocal(ball.Object.WorldPosition));
            ball.Object.Destroy();
        }
        Jolt(wider: .07f, flatter: .08f, seconds: .3);
    }

    IEnumerator<Wait> FlyToTarget(Ball ball)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        using var flightLock = flights.Hold(this);
        yield return Wait.For(Flyer.CarryToTarget(Grid, ball.Object, "Yarn_Balls", ItemType.YarnItem, ball.Colour));
        ball.Object.Destroy();
    }

    IEnumerator<Wait> Leave()
    {
        isEmpty = true;
        Burst("basket-breaks");
        Disappear();
        SetCurrentCell(null);
        yield return Wait.Until(() => !flights.Any);  // the flying balls would disappear with the basket
        DestroyWithDelay();
    }
}
