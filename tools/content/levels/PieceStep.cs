using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>
/// Checks that no two pieces have the same name or number. Otherwise levels would show one of them in place of the other.
/// </summary>
sealed class PieceStep : IBuildStep
{
    public void Build(BuildContext context) => context.Check($"data/{Piece.FileName}", Faults);

    public static IEnumerable<string> Faults(JsonNode table)
    {
        foreach (string member in (string[])["Name", "Content", "Item", "Tile", "Falls"])
        {
            var usedValues =
                from piece in Entries(table)
                from value in ValuesOf(piece, member)
                select (Name: $"{piece["Name"]}", Value: value);
            foreach (var sameValue in usedValues.GroupBy(used => used.Value).Where(sameValue => sameValue.Count() > 1))
            {
                string names = string.Join(" and ", sameValue.Select(used => used.Name));
                yield return $"{names} have the same \"{member}\", {sameValue.Key}: give one of them another";
            }
        }
    }

    /// <summary>
    /// Returns the names or IDs that a piece has in one member of its JSON, for example in <c>Item</c>. They are used to find two pieces
    /// with the same name or ID.
    /// </summary>
    static IEnumerable<string> ValuesOf(JsonNode piece, string member)
    {
        var value = piece[member];
        if (value == null) return [];

        // "Item" is the ID that a piece has as a target of a level. A piece without a picture can't be a target, so its ID isn't checked.
        if (member == "Item" && piece["Picture"] == null) return [];

        // "Falls" is the ID of a piece that falls in. Each colour of the piece has its own ID, and the first colour has the lowest.
        if (member == "Falls" && (bool?)piece["HasColour"] == true)
            return Target.Colours.Select((_, colourIndex) => $"{(int)value + colourIndex}");

        return [$"{value}"];
    }
}
