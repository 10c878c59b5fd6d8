using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>Refuses two pieces of one name or number: levels would show one for the other.</summary>
sealed class PieceStep : IBuildStep
{
    public void Build(BuildContext context) => context.Check($"data/{Piece.FileName}", Faults);

    public static IEnumerable<string> Faults(JsonNode table) =>
        from word in (string[])["Name", "Content", "Item", "Tile", "Falls"]
        from twins in Entries(table).SelectMany(piece => TakenBy(piece, word), (piece, taken) => (Name: $"{piece["Name"]}", Taken: taken)).GroupBy(one => one.Taken)
        where twins.Count() > 1
        select $"{string.Join(" and ", twins.Select(one => one.Name))} have the same \"{word}\", {twins.Key}: give one of them another";

    static IEnumerable<string> TakenBy(JsonNode piece, string word)
    {
        if (piece[word] is not { } value || (word == "Item" && piece["Picture"] == null)) return [];  // what is no target may have another's number
        bool isForEachColour = word == "Falls" && (bool?)piece["HasColour"] == true;
        return isForEachColour ? Target.Colours.Select((_, colour) => $"{(int)value + colour}") : [$"{value}"];
    }
}
