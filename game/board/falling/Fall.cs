using System.Numerics;

namespace Wemble.Board;

/// <summary>How one item falls: without a stop through all places that are queued for it.</summary>
sealed class Fall
{
    public const float Acceleration = 60, MaximumVelocity = 30;

    readonly Queue<Vector3> ahead = new();
    Vector3 target;

    public bool IsRunning { get; private set; }
    public float Velocity { get; private set; }

    /// <returns>True when this begins the fall.</returns>
    public bool Add(Vector3 place)
    {
        ahead.Enqueue(place);
        if (IsRunning) return false;
        IsRunning = true;
        target = place;  // and stays queued: it is taken out once after it was reached
        return true;
    }

    /// <summary>How fast it was when it landed.</summary>
    public float Impact { get; private set; }

    public void Reset()
    {
        IsRunning = false;
        Velocity = 0;
        ahead.Clear();
    }

    /// <summary>It went into a portal: the next place lies in another column.</summary>
    public bool IsThroughPortal(Vector3 place) => MathF.Abs(place.X - target.X) > .03f;
    public Vector3 OutOfPortal => target with { Y = target.Y + 1 };

    /// <returns>True when it has landed.</returns>
    public bool Move(ref Vector3 place, float seconds)
    {
        // Without the factor one half: the whole board is tuned to this fall.
        place.Y -= (Velocity + Acceleration * seconds) * seconds;
        Velocity = MathF.Min(Velocity + Acceleration * seconds, MaximumVelocity);
        if (place.Y >= target.Y) return false;
        if (ahead.TryDequeue(out var next))
        {
            // Nothing is ever seen below its last place: it waits there for its landing.
            if (ahead.Count == 0 && !IsThroughPortal(next)) place.Y = MathF.Max(place.Y, next.Y);
            target = next;
            return false;
        }
        place = target;
        Impact = Velocity;
        Reset();
        return true;
    }
}
