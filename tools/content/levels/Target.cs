namespace Wemble.ContentBuilder;

/// <summary>Something to collect: a colour's tiles, a piece, or what comes out of a piece.</summary>
/// <param name="Line">Where the table names it.</param>
sealed record Target(string Name, int Item, int Count, Line Line)
{
    public const int FirstColour = 12;

    /// <summary>In the order of the tiles' own numbers.</summary>
    public static readonly string[] Colours = ["yellow", "red", "blue", "green", "purple", "orange"];

    /// <summary>The same colours as cells number them.</summary>
    public static readonly int[] CellColours = [5, 2, 4, 3, 6, 7];

    /// <summary>Null for no colour.</summary>
    public int? Colour => Item >= FirstColour && Item < FirstColour + Colours.Length ? Item - FirstColour : null;

    public static Target? Of(string name, int count, Line line) =>
        Array.IndexOf(Colours, name) is >= 0 and var colour ? new(name, FirstColour + colour, count, line)
        : Piece.Targets.TryGetValue(name, out var piece) ? new(name, piece.Item, count, line)
        : null;
}
