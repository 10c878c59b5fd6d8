namespace Wemble.Board;

/// <summary>How a touching rocket and bomb fire.</summary>
public enum RocketBombDirection
{
    Horizontal = 0, Vertical = 1, Both = 2,
}
