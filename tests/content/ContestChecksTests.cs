using System.Text.Json.Nodes;
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class ContestChecksTests
{
    [Theory]
    [InlineData("""{ "offers": [{ "segmentId": 10 }, { "segmentId": 11 }] }""", new int[0])]
    [InlineData("""[{ "offers": [{ "segmentId": 10 }] }]""", new[] { 11 })]
    public void ListBySegmentsMustContainAllSegments(string json, int[] missing) =>
        Assert.Equal(missing, SegmentStep.FindMissingSegments(JsonNode.Parse(json), [10, 11]));

    [Theory]
    [InlineData(8, 0)]
    [InlineData(7, 1)]
    public void EachTournamentPoolNeedsEightLevels(int hard, int faults) => Assert.Equal(faults,
        TournamentPools.Faults(120, [.. Enumerable.Repeat("easy (easy=yes)", 8), .. Enumerable.Repeat("medium", 8),
            .. Enumerable.Repeat("hard", hard)]).Count());
}
