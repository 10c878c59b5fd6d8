using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>A bottle of two cells: it drinks the tiles of one colour, and when it is full its cork flies across the board.</summary>
[Tile(RuntimeTileType.SoftDrink)]
public sealed class SoftDrink : BigItem, IBottle
{
    const double FillSeconds = .25, EmptySeconds = .7, FizzSeconds = 3, PopSeconds = .3, FirstSeconds = .07, StepSeconds = .04;
    const float BesideTheLabel = .17f;
    SoftDrinkDirection direction;
    Puppet motion = null!;
    BottleLook bottle = null!;
    Label left = null!;
    int total = 1, collected;
    double fizzesUntil;
    bool isLaunched;

    public override int BaseSortingLayer => 11;
    public override int HitsLeft => RemainingItems;

    public ItemType CollectItemType { get; private set; }
    public int ItemOrder { get; private set; }
    public int RemainingItems => Math.Max(0, total - collected);
    public Vector3 Mouth => Content.WorldPosition;

    MatchType Colour => CoreTypeHelper.IsSolidColorType(CollectItemType) ? (MatchType)(CollectItemType - ItemType.SolidColorYellow) : MatchType.Yellow;
    (int X, int Y) Neck => NeckOf(direction);

    /// <summary>From the bottle to its neck, in columns and rows.</summary>
    internal static (int X, int Y) NeckOf(SoftDrinkDirection direction) => direction switch
    {
        SoftDrinkDirection.LeftToRight => (1, 0),
        SoftDrinkDirection.RightToLeft => (-1, 0),
        _ => (0, -1),
    };

    protected override IReadOnlyList<(int X, int Y)> OtherCells => [Neck];
    protected override Vector3 Middle => new(Neck.X * .5f, -Neck.Y * .5f, 0);

    protected override void Created()
    {
        base.Created();
        motion = new SceneObject("motion", Content).Add(new Puppet("soda"));
        bottle = new SceneObject("bottle", motion.Follower("base")).Add(new BottleLook());
        var count = new SceneObject("count", bottle.Object);
        left = count.Add(new Label { Size = 44, Colour = SkiaSharp.SKColors.White, Edge = new(0x5A, 0x2E, 0x3E), EdgeWidth = 6, Order = 1 });
    }

    public override void SetUp(RuntimeCellInfo info)
    {
        direction = info.DrinkDirection;
        CollectItemType = info.DrinkItemType != ItemType.None ? info.DrinkItemType : ItemType.SolidColorYellow;
        total = Math.Max(1, info.DrinkTotalItemCollect);
        ItemOrder = info.DrinkOrder;
        string way = direction switch { SoftDrinkDirection.LeftToRight => "-right", SoftDrinkDirection.RightToLeft => "-left", _ => "" };
        bottle.Show($"soda-{Colour.ColourName()}{way}");
        motion.Object.Angle = -90 * Neck.X;
        bottle.Object.Angle = 90 * Neck.X;  // its pictures are drawn lying already
        Content.Position = Middle;
        left.Object.Position = new Vector3(Neck.X, -Neck.Y, 0) * BesideTheLabel;
        ShowLeft();
        Grid.Bottles.Add(this);
    }

    void ShowLeft() => left.Text = RemainingItems > 0 ? Foundation.PersianUtil.ToLocalizeNumbers(RemainingItems) : "";

    public override void Hit(HitType type, MatchType colour) { }

    public void CollectItem()
    {
        if (isLaunched) return;  // it came too late
        collected++;
        ShowLeft();
        Fizz();
        Object.Value(() => bottle.Level, level => bottle.Level = (float)level, Math.Min(1, collected / (double)total), FillSeconds);
        if (RemainingItems == 0) Begin(Launch());
        else motion.Play("Gulp");
    }

    /// <summary>Once for a whole group that pours in.</summary>
    void Fizz()
    {
        if (Clock.Time < fizzesUntil) return;
        fizzesUntil = Clock.Time + FizzSeconds;
        Grid.PlaySound("SOFA_FILL");
        Grid.Visuals.PlayEffect("fizz", Object.Position + Middle);
    }

    IEnumerator<Wait> Launch()
    {
        isLaunched = true;
        using var winLock = Grid.LevelManager.WinLocker.Hold(this);
        Grid.Bottles.Delete(this);
        Grid.PlaySound("SODA_OPEN");
        using (Grid.FallManager.MechanicAnimation.Hold(this))
        using (Grid.FallManager.FallBlocker.Hold(this))
        {
            SortingOrder = 3500;
            motion.Play("1");
            yield return Wait.Seconds(PopSeconds);
            yield return Wait.Frame;
            motion.Play("Shake");
            Grid.Visuals.PlayEffect("cork-pops", Object.Position + 3 * Middle);
            yield return Wait.For(Shoot(X + Neck.X, Y + Neck.Y));
            Burst("splash");
            OnBeforeItemRemoved();
            SetCurrentCell(null);
            DestroyWithDelay();
        }
    }

    /// <summary>From the neck to the rim, cell by cell.</summary>
    IEnumerator<Wait> Shoot(int x, int y)
    {
        var (dx, dy) = Neck;
        var cork = new SceneObject("cork", Grid.BoardRoot) { Position = new(x, Grid.RowCount - y, 0) };
        cork.Add(new Sprite { Picture = bottle.Cork, Order = 3600 });
        bottle.Cork = null;
        var jet = LightTrail.Behind(cork, Grid, Colour);
        Object.Value(() => bottle.Level, level => bottle.Level = (float)level, 0, EmptySeconds);
        for (int step = 1; ; step++)
        {
            double seconds = step == 1 ? FirstSeconds : StepSeconds;
            cork.MoveTo(new(x + step * dx, Grid.RowCount - (y + step * dy), 0), seconds).With(Ease.Linear);
            yield return Wait.Seconds(seconds);
            if (Grid.GetCellAt(x + step * dx, y + step * dy) is not { } cell) break;
            cell.Hit(HitType.ForceToDestructItem);
            Grid.Visuals.PlayEffect("fizz", cell.Position);
        }
        jet.Fade();
        cork.MoveTo(cork.Position + new Vector3(dx * 9, -dy * 9, 0), .3).OnEnd(cork.Destroy);
        yield return Wait.Seconds(.3);
    }
}
