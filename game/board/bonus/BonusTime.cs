using System.Numerics;
using Wemble.Level;

namespace Wemble.Board;

/// <summary>
/// The show after a win: every move that is left becomes a rocket on the board, and then all specials fire. The player may skip it.
/// </summary>
public sealed class BonusTime(Grid grid) : Component
{
    const double FlightSeconds = .5, SecondsBetweenFlights = .2, SecondsBetweenRockets = .1, SecondsBeforeEnd = 1;

    /// <summary>Held by each move that is flying from the move counter to the board.</summary>
    readonly Busy flights = new("moves on their way to the board");
    Routine? showRoutine;
    bool isRequested, isSkipped;

    /// <summary>Returns the world position of the move counter, where the flying moves start.</summary>
    public Func<Vector3> MoveCounterPlace { get; set; } = () => new(0, 6, 0);

    public bool IsRunning { get; private set; }

    /// <summary>Raised when the show begins. From then on it can be skipped.</summary>
    public event Action Began = () => { };

    /// <summary>Raised once when the show is over, also if it was skipped.</summary>
    public event Action Finished = () => { };

    /// <summary>Requests the show. It begins as soon as nothing moves on the board.</summary>
    public void StartAnimateMove() => isRequested = true;

    public void Skip()
    {
        if (!IsRunning || isSkipped) return;
        isSkipped = true;
        Begin(EndEarly());
    }

    protected override void Frame()
    {
        if (!isRequested || grid.CurrentState != GridState.Idle || grid.FallManager.IsAnyItemFalling) return;
        isRequested = false;
        IsRunning = true;
        isSkipped = false;
        Began();  // tells the listeners of this event
        showRoutine = Begin(Show());
    }

    IEnumerator<Wait> Show()
    {
        // List the specials before the moves become rockets, because TurnMovesIntoRockets fires its rockets itself.
        CellContent[] specialsOnBoard = [.. grid.Cells
            .Where(cell => cell.HasContent && CoreTypeHelper.IsSpecialItem(cell.CurrentItem!.ItemType))
            .Select(cell => cell.CurrentItem!)];
        if (grid.LevelManager.MoveCount > 0) yield return Wait.For(TurnMovesIntoRockets());
        if (specialsOnBoard.Length > 0) yield return Wait.For(FireRemaining(specialsOnBoard));
        yield return Wait.Until(() => grid.FallManager.IsAtRest);
        yield return Wait.Seconds(SecondsBeforeEnd);
        yield return Wait.Until(() => !grid.FallManager.IsAnyItemFalling);  // something may have begun to fall meanwhile
        End();
    }

    IEnumerator<Wait> TurnMovesIntoRockets()
    {
        using var fallLock = grid.FallManager.MechanicAnimation.Hold(this);
        var level = grid.LevelManager;
        Cell[] cells = [.. grid.Placement.ShuffledReplaceableCells().Take(level.MoveCount)];
        foreach (var cell in cells)
        {
            if (!cell.HasContent) continue;
            level.MoveCount--;
            Begin(FlyRocketTo(cell));
            yield return Wait.Seconds(SecondsBetweenFlights);
        }
        yield return Wait.Until(() => !flights.Any);
        level.MoveCount = 0;  // there may have been more moves than cells
        foreach (var cell in cells)
        {
            if (!cell.HasContent || !cell.CurrentItem!.CanHitBySpecialItem) continue;
            cell.Hit(HitType.SpecialItem);
            yield return Wait.Seconds(SecondsBetweenRockets);
        }
        grid.SetCurrentState(GridState.Falling);  // other items fall into the cleared cells
    }

    /// <summary>Lets a small rocket fly from the move counter to the cell, and puts a real rocket there.</summary>
    IEnumerator<Wait> FlyRocketTo(Cell cell)
    {
        using var flightLock = flights.Hold(this);
        var flyer = new SceneObject("bonus move", grid.BoardRoot) { Position = grid.BoardRoot.ToLocal(MoveCounterPlace()) };
        flyer.Add(new Puppet("rocket") { Layer = BoardVisuals.OverPanelsLayer, Order = 1400 }).Play("Fly");

        // The flight follows a curve that is bent by two control points. The first one pulls it to the right of the cell. Because of the
        // second one it arrives from above, or from below in the lower rows.
        var start = flyer.Position;
        var end = cell.Position;
        bool isInLowerRow = cell.Y > 5;  // rows are counted from the top
        var firstControl = end + new Vector3(2, 0, 0);
        var secondControl = end + new Vector3(0, isInLowerRow ? -2 : 2, 0);
        var flight = flyer.Animate(0, 1, FlightSeconds, progress =>
            MoveAndTurn(flyer, PointOnCurve(start, firstControl, secondControl, end, (float)progress))).With(Ease.InOutSine);
        flyer.ScaleTo(.4f, .15).Backwards();  // it grows from a small size to its normal one
        Begin(LeaveSparks(flyer));
        yield return Wait.For(flight);
        flyer.Destroy();

        if (cell.HasContent) cell.CurrentItem!.RemoveSelf();
        grid.PlaySound("BONUS_TIME");
        grid.Specials.Create(ItemType.Rocket, cell);
    }

    IEnumerator<Wait> LeaveSparks(SceneObject flyer)
    {
        const double secondsBetweenSparks = .035;
        while (!flyer.IsGone)
        {
            grid.BoardRoot.StartBurst("bonus-trail", flyer.Position).Layer = BoardVisuals.OverPanelsLayer;
            yield return Wait.Seconds(secondsBetweenSparks);
        }
    }

    /// <summary>Moves the object to a position and turns it into the direction of the movement.</summary>
    static void MoveAndTurn(SceneObject flyer, Vector3 position)
    {
        var step = position - flyer.Position;
        if (step.LengthSquared() > 1e-6f) flyer.Angle = MathF.Atan2(step.Y, step.X) * 180 / MathF.PI;
        flyer.Position = position;
    }

    /// <summary>A cubic Bézier curve from a to d, with the control points b and c.</summary>
    static Vector3 PointOnCurve(Vector3 a, Vector3 b, Vector3 c, Vector3 d, float t)
    {
        float u = 1 - t;
        return u * u * u * a + 3 * u * u * t * b + 3 * u * t * t * c + t * t * t * d;
    }

    /// <summary>Fires those of the specials that haven't been fired yet.</summary>
    IEnumerator<Wait> FireRemaining(CellContent[] specials)
    {
        using var fallLock = grid.FallManager.MechanicAnimation.Hold(this);  // nothing starts to fall until all have been hit
        foreach (var item in specials)
        {
            if (!item.CanHitBySpecialItem) continue;
            item.Hit(HitType.SpecialItem, MatchType.None);
            yield return Wait.Frame;
        }
        grid.SetCurrentState(GridState.Falling);  // other items fall into the cleared cells
    }

    /// <summary>
    /// Stops the show. Rockets that have been made stay on the board, and moves that haven't become rockets stay on the counter.
    /// </summary>
    IEnumerator<Wait> EndEarly()
    {
        // The show can be skipped just before its routine starts. A frame later, the routine is running and can be stopped.
        yield return Wait.Frame;
        showRoutine?.Stop();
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
