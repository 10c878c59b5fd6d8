using System.Collections.Immutable;
using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A basket of coloured balls: each clear beside it takes out one of its colour, a special takes the first.</summary>
[Tile(RuntimeTileType.YarnBasket)]
public sealed class YarnBasket : BigItem
{
    sealed record Ball(MatchType Colour, SceneObject Object);

    // Middles of the balls in the basket, in cells from its own middle: the lower row is filled first.
    static readonly ImmutableArray<Vector3> places = [.. new (float X, float Y)[] { (60, 108), (128, 104), (196, 108), (128, 50), (68, 60), (188, 60) }
        .Select(p => new Vector3((p.X - 128) / 128, (128 - p.Y) / 128, 0))];

    const float BallSize = .72f;

    HitCooldown cooldown = new(frames: 5);
    readonly List<Ball> balls = [];
    readonly Busy flights = new("yarn on its way");
    bool isEmpty;

    public IEnumerable<MatchType> Balls => balls.Select(ball => ball.Colour);
    public override int HitsLeft => balls.Count;

    /// <summary>Its balls count, not the basket.</summary>
    public override ItemType ItemType => ItemType.None;

    protected override void Created()
    {
        base.Created();
        Content.Add(new Puppet("yarn-basket"));
        Content.Add(new Puppet("yarn-basket-front") { Order = places.Length + 1 });  // the balls lie in it
    }

    /// <summary>The last listed ball is the first to go.</summary>
    public override void SetUp(RuntimeCellInfo info)
    {
        for (int i = info.ContentColors.Count - 1; i >= 0; i--)
        {
            var colour = info.ContentColors[i] != MatchType.None ? info.ContentColors[i] : Grid.LevelBuilder.GenerateRandomSolidColorCellInfo().TileColor;
            var ball = new SceneObject("ball", Content) { Position = places[i % places.Length], Scale = new(BallSize, BallSize, 1) };
            ball.Add(new Sprite { Picture = Run.Get<Pictures>().Of($"yarn-{colour.ColourName()}"), Order = places.Length - i % places.Length });
            balls.Add(new(colour, ball));
        }
    }

    public override void Hit(HitType type, MatchType colour)
    {
        if (isEmpty) return;
        bool isSpecial = type == HitType.SpecialItem;
        if (!isSpecial && !(type == HitType.NeighbourItem && cooldown.TryStart(Clock))) return;
        var ball = isSpecial ? balls.FirstOrDefault() : balls.Find(b => b.Colour == colour);
        if (ball != null) TakeOut(ball);
        if (balls.Count == 0) Begin(Leave());
    }

    void TakeOut(Ball ball)
    {
        balls.Remove(ball);
        Grid.PlaySound("YARN");
        if (Grid.Targets.CanAcceptAsTarget(ItemType.YarnItem, ball.Colour)) Begin(Fly(ball));
        else
        {
            Grid.Visuals.PlayEffect("yarn-gone", Grid.BoardRoot.ToLocal(ball.Object.WorldPosition));
            ball.Object.Destroy();
        }
        Jolt(wider: .07f, flatter: .08f, seconds: .3);
    }

    IEnumerator<Wait> Fly(Ball ball)
    {
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        using var flight = flights.Hold(this);
        yield return Wait.For(Flyer.CarryToTarget(Grid, ball.Object, "Yarn_Balls", ItemType.YarnItem, ball.Colour));
        ball.Object.Destroy();
    }

    /// <summary>Its cells are free at once; it lives on until its last ball has arrived.</summary>
    IEnumerator<Wait> Leave()
    {
        isEmpty = true;
        Burst("basket-breaks");
        OnBeforeItemRemoved();
        SetCurrentCell(null);
        yield return Wait.Until(() => !flights.Any);
        DestroyWithDelay();
    }
}
