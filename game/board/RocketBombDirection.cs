namespace Wemble.Board;

/// <summary>Which lines the combo of a rocket and a bomb clears.</summary>
public enum RocketBombDirection
{
    Horizontal = 0, Vertical = 1, Both = 2,
}
