namespace Wemble.ContentBuilder;

/// <summary>Something that the player must collect to win the level: tiles of a colour, a piece, or what comes out of a piece.</summary>
/// <param name="Item">The game's number for it.</param>
/// <param name="Line">The line of levels.txt that names it.</param>
sealed record Target(string Name, int Item, int Count, Line Line)
{
    /// <summary>The item number of the first colour.</summary>
    public const int FirstColour = 12;

    /// <summary>The names of the colours, in the order of the game's numbers for them.</summary>
    public static readonly string[] Colours = ["yellow", "red", "blue", "green", "purple", "orange"];

    /// <summary>The numbers that the cells of a level use for the same colours.</summary>
    public static readonly int[] CellColours = [5, 2, 4, 3, 6, 7];

    /// <summary>The index of the colour. Null if the target isn't a colour.</summary>
    public int? Colour => Item >= FirstColour && Item < FirstColour + Colours.Length ? Item - FirstColour : null;

    /// <returns>Null if there is no colour or piece with this name.</returns>
    public static Target? Of(string name, int count, Line line)
    {
        int colour = Array.IndexOf(Colours, name);
        if (colour >= 0) return new(name, FirstColour + colour, count, line);
        if (Piece.All.TryGetValue(name, out var piece)) return new(name, piece.Item, count, line);
        return null;
    }
}
