namespace Wemble.ContentBuilder;

/// <summary>Something to collect: a colour's tiles, a piece, or what comes out of a piece.</summary>
sealed record Target(string Name, int Item, int Count)
{
    public const int FirstColour = 12, Ladybug = 28, Egg = 31, Bubble = 24, Balloon = 19, Watermelon = 18, Yarn = 34;

    /// <summary>In the order of the tiles' own numbers.</summary>
    public static readonly string[] Colours = ["yellow", "red", "blue", "green", "purple", "orange"];

    /// <summary>Null for no colour.</summary>
    public int? Colour => Item >= FirstColour && Item < FirstColour + Colours.Length ? Item - FirstColour : null;

    public static Target? Of(string name, int count) =>
        Array.IndexOf(Colours, name) is >= 0 and var colour ? new(name, FirstColour + colour, count)
        : name == "ladybug" ? new(name, Ladybug, count)
        : name == "egg" ? new(name, Egg, count)
        : Piece.All.TryGetValue(name, out var piece) ? new(name, piece.Item, count)
        : null;
}
