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

    /// <summary>The values that this piece uses for the member, usually one. No other piece may use them.</summary>
    static IEnumerable<string> ValuesOf(JsonNode piece, string member)
    {
        var value = piece[member];
        if (value == null) return [];
        bool canBeTarget = piece["Picture"] != null;  // the game needs a picture to show a target
        if (member == "Item" && !canBeTarget) return [];  // only targets use their "Item"
        if (member == "Falls" && (bool?)piece["HasColour"] == true)
        {
            // "Falls" is the ID of the piece in the first colour. The other colours have the IDs after it.
            return Target.Colours.Select((_, colour) => $"{(int)value + colour}");
        }
        return [$"{value}"];
    }
}
