/*
 * Feeds PieceStep.Faults pairs of pieces, as JSON text, and checks which shared numbers it
 * reports.
 */
using System.Text.Json.Nodes;
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public class PieceStepTests
{
    const string Candy = """{ "Name": "candy", "Content": 210, "Item": 48, "Tile": "Candy", "Falls": 22, "Picture": "candy", "HasColour": true }""";

    /// <summary>
    /// Null means that no fault is expected. Item 48 may be shared by a pot without a picture, but
    /// not by one with a picture. Falls 23 clashes although candy says 22, because a coloured piece
    /// takes more than the one number.
    /// </summary>
    [Theory]
    [InlineData("""{ "Name": "pot", "Content": 220, "Item": 49, "Tile": "Pot", "Falls": 28, "Picture": "pot" }""", null)]
    [InlineData("""{ "Name": "pot", "Content": 220, "Item": 48 }""", null)]
    [InlineData("""{ "Name": "pot", "Content": 210 }""", "\"Content\", 210")]
    [InlineData("""{ "Name": "pot", "Item": 48, "Picture": "pot" }""", "\"Item\", 48")]
    [InlineData("""{ "Name": "pot", "Falls": 23 }""", "\"Falls\", 23")]
    public void TwoPiecesMustNotShareANumber(string other, string? fault)
    {
        var faults = PieceStep.Faults(JsonNode.Parse($"[{Candy}, {other}]")!);
        if (fault == null) Assert.Empty(faults);
        else Assert.StartsWith($"candy and pot have the same {fault}:", Assert.Single(faults));
    }
}
