using System.Numerics;

namespace Wemble.Board;

/// <summary>The fall of one item. It passes all its queued positions without stopping and lands at the last one.</summary>
sealed class Fall
{
    public const float Acceleration = 60, MaximumVelocity = 30;

    readonly Queue<Vector3> queuedTargets = new();
    Vector3 target;

    public bool IsRunning { get; private set; }
    public float Velocity { get; private set; }

    /// <summary>How fast the item was when it landed.</summary>
    public float LandingVelocity { get; private set; }

    /// <summary>Adds a position that the item falls to.</summary>
    /// <returns>True if this has started the fall. False if the item was falling already.</returns>
    public bool AddTarget(Vector3 position)
    {
        queuedTargets.Enqueue(position);
        if (IsRunning) return false;
        IsRunning = true;
        target = position;  // it also stays in the queue, so the item lands one frame after it has arrived there
        return true;
    }

    public void Reset()
    {
        IsRunning = false;
        Velocity = 0;
        queuedTargets.Clear();
    }

    /// <summary>Whether an item at this position has to go through a portal, because its next target is in another column.</summary>
    public bool MustTakePortal(Vector3 position) => MathF.Abs(position.X - target.X) > .03f;

    /// <summary>Where an item comes out of a portal: one cell above its next target.</summary>
    public Vector3 PositionAfterPortal => target with { Y = target.Y + 1 };

    /// <summary>Moves the falling item for one frame.</summary>
    /// <returns>True if it has landed.</returns>
    public bool Advance(ref Vector3 position, float seconds)
    {
        MoveDown(ref position, seconds);
        bool hasReachedTarget = position.Y < target.Y;
        if (!hasReachedTarget) return false;
        if (queuedTargets.Count > 0)
        {
            ContinueToNextTarget(ref position);
            return false;
        }

        // The item lands.
        position = target;
        LandingVelocity = Velocity;
        Reset();
        return true;
    }

    void MoveDown(ref Vector3 position, float seconds)
    {
        // Exact physics would use half of the acceleration here, but the whole board is tuned to this fall.
        position.Y -= (Velocity + Acceleration * seconds) * seconds;
        Velocity = MathF.Min(Velocity + Acceleration * seconds, MaximumVelocity);
    }

    void ContinueToNextTarget(ref Vector3 position)
    {
        target = queuedTargets.Dequeue();
        if (MustTakePortal(position)) return;  // in the next frame, the portal moves the item to the new target's column

        bool isLastTarget = queuedTargets.Count == 0;
        if (isLastTarget && position.Y < target.Y) position.Y = target.Y;  // the item has fallen too far
    }
}
