using Wemble.Level;

namespace Wemble.Board;

/// <summary>A line of content/data/Pieces.json. The content's builder reads the same lines, and needs some that the game doesn't.</summary>
public sealed record Piece
{
    /// <summary>Its word in levels.txt.</summary>
    public required string Name { get; init; }

    /// <summary>SAVE: how levels store it in a cell. Null for what only comes out of another piece.</summary>
    public ContentType? Content { get; init; }

    /// <summary>SAVE: its number as a target, also of levels that a server sends.</summary>
    public ItemType Item { get; init; }

    /// <summary>By this its class names itself. Null for a cover that is no item.</summary>
    public RuntimeTileType? Tile { get; init; }

    /// <summary>SAVE: how refill lists store it. What has a colour takes six numbers from here on.</summary>
    public SpawnType? Falls { get; init; }

    /// <summary>As a target, and the one for each colour, with a star for the colour's word. Null: it is no target.</summary>
    public string? Picture { get; init; }
    public string? Coloured { get; init; }

    /// <summary>The least and the most that a level may say; null where it says nothing.</summary>
    public int[]? Layers { get; init; }

    /// <summary>Cells across and down.</summary>
    public int[]? Size { get; init; }

    /// <summary>SAVE: how a cell stores it when it lies over a tile.</summary>
    public int Cover { get; init; }
    public bool HasColour { get; init; }
    public bool IsSpecial { get; init; }

    /// <summary>Its layers are the hits that it takes, not the stages it has passed.</summary>
    public bool CountsHits { get; init; }

    /// <summary>A clear beside it does nothing.</summary>
    public bool WantsSpecials { get; init; }
    public bool LeavesByExits { get; init; }

    /// <summary>It never leaves the board.</summary>
    public bool Stays { get; init; }
}
