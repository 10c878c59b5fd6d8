using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>After a win every move left becomes a rocket, and all that can explode does. The player may skip the show.</summary>
public sealed class BonusTime(Grid grid) : Component
{
    const double FlightSeconds = .5, SecondsBetweenFlights = .2, SecondsBetweenRockets = .1, QuietSeconds = 1;
    readonly Busy flights = new("moves on their way to the board");
    Routine? show;
    bool isAsked, isSkipped;

    /// <summary>Where the moves are written, in the board's world: rockets start there.</summary>
    public Func<Vector3> MoveCounterPlace { get; set; } = () => new(0, 6, 0);

    public bool IsRunning { get; private set; }

    /// <summary>The show begins; it can be skipped from now on.</summary>
    public event Action Began = () => { };

    /// <summary>Once, however it ended.</summary>
    public event Action Finished = () => { };

    /// <summary>It begins as soon as the board has come to rest.</summary>
    public void StartAnimateMove() => isAsked = true;

    public void Skip()
    {
        if (!IsRunning || isSkipped) return;
        isSkipped = true;
        Begin(EndEarly());
    }

    protected override void Frame()
    {
        if (!isAsked || grid.CurrentState != GridState.Idle || grid.FallManager.IsAnyItemFalling) return;
        isAsked = false;
        IsRunning = true;
        isSkipped = false;
        Began();
        show = Begin(Show());
    }

    IEnumerator<Wait> Show()
    {
        CellContent[] standing = [.. grid.Cells.Where(cell => cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType)).Select(cell => cell.CurrentItem!)];
        if (grid.LevelManager.MoveCount > 0) yield return Wait.For(TurnMovesIntoRockets());
        if (standing.Length > 0) yield return Wait.For(Fire(standing));
        yield return Wait.Until(() => grid.FallManager.IsAtRest);
        yield return Wait.Seconds(QuietSeconds);
        yield return Wait.Until(() => !grid.FallManager.IsAnyItemFalling);
        End();
    }

    IEnumerator<Wait> TurnMovesIntoRockets()
    {
        using var fallLock = grid.FallManager.MechanicAnimation.Hold(this);
        var level = grid.LevelManager;
        Cell[] cells = [.. grid.Placement.FindReplaceable().Take(level.MoveCount)];
        foreach (var cell in cells)
        {
            if (!cell.HasContent) continue;
            level.MoveCount--;
            Begin(FlyTo(cell));
            yield return Wait.Seconds(SecondsBetweenFlights);
        }
        yield return Wait.Until(() => !flights.Any);
        level.MoveCount = 0;
        foreach (var cell in cells)
        {
            if (!cell.HasContent || !cell.CurrentItem!.CanHitBySpecialItem) continue;
            cell.Hit(HitType.SpecialItem);
            yield return Wait.Seconds(SecondsBetweenRockets);
        }
        grid.SetCurrentState(GridState.Falling);
    }

    IEnumerator<Wait> FlyTo(Cell cell)
    {
        using var flight = flights.Hold(this);
        var spark = new SceneObject("bonus move", grid.BoardRoot) { Position = grid.BoardRoot.ToLocal(MoveCounterPlace()) };
        spark.Add(new Puppet("rocket") { Layer = BoardVisuals.OverPanelsLayer, Order = 1400 }).Play("Fly");
        Vector3 from = spark.Position, to = cell.Position, first = to + new Vector3(2, 0, 0), second = to + new Vector3(0, cell.Y > 5 ? -2 : 2, 0);
        var way = spark.Value(0, 1, FlightSeconds, t => Follow(spark, OnCurve(from, first, second, to, (float)t))).With(Ease.InOutSine);
        spark.ScaleTo(.4f, .15).Backwards();
        Begin(Sparkle(spark));
        yield return Wait.For(way);
        spark.Destroy();
        if (cell.HasContent) cell.CurrentItem!.RemoveSelf(canChangeTarget: true);
        grid.PlaySound("BONUS_TIME");
        grid.Specials.Create(ItemType.Rocket, cell);
    }

    IEnumerator<Wait> Sparkle(SceneObject spark)
    {
        const double secondsApart = .035;
        while (!spark.IsGone)
        {
            grid.BoardRoot.Throw("bonus-trail", spark.Position).Layer = BoardVisuals.OverPanelsLayer;
            yield return Wait.Seconds(secondsApart);
        }
    }

    static void Follow(SceneObject spark, Vector3 place)
    {
        var way = place - spark.Position;
        if (way.LengthSquared() > 1e-6f) spark.Angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
        spark.Position = place;
    }

    static Vector3 OnCurve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        float u = 1 - t;
        return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
    }

    IEnumerator<Wait> Fire(CellContent[] standing)
    {
        using var fallLock = grid.FallManager.MechanicAnimation.Hold(this);
        foreach (var item in standing)
        {
            if (!item.CanHitBySpecialItem) continue;
            item.Hit(HitType.SpecialItem, MatchType.None);
            yield return Wait.Frame;
        }
        grid.SetCurrentState(GridState.Falling);
    }

    /// <summary>What has become a rocket stays one; moves not yet used stay on the counter.</summary>
    IEnumerator<Wait> EndEarly()
    {
        yield return Wait.Frame;
        show?.Stop();
        grid.SetCurrentState(GridState.Falling);
        yield return Wait.Until(() => !flights.Any);
        yield return Wait.Until(() => grid.FallManager.IsAtRest);
        End();
    }

    void End()
    {
        if (!IsRunning) return;
        IsRunning = false;
        Finished();
    }
}
