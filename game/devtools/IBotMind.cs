using Wemble.Board;

namespace Wemble.DevTools;

/// <summary>Decides for a bot which cell to tap next. It is asked when nothing moves on the board any more.</summary>
public interface IBotMind
{
    /// <returns>Null if there is nothing to tap.</returns>
    Cell? Choose(Grid grid);
}
