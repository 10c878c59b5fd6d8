using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Chooses the next tap on a board that has settled.</summary>
public interface IBotMind
{
    /// <summary>Null when there is nothing to tap.</summary>
    Cell? Choose(Grid grid);
}
