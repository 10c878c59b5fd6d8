/*
 * Checks the town map from two sides. The first test writes a tiny town plan with one picture,
 * runs PlanStep and MapStep on the shared Context and expects a single mistake. The second
 * compares the builder's MapSpace with the game's class of the same name.
 */
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class MapStepTests : ContentTest
{
    /// <summary>
    /// Robot has no area of its own. With it in the plan, nobody complains that the 'EventArea' is
    /// empty, so a case can show another mistake alone.
    /// </summary>
    const string Robot = """{"name": "Robot", "file": "stone", "x": 1, "y": 1, "state": "prize"}""";

    /// <summary>
    /// The text in "more" is put before "things" and must therefore end with its own comma.
    /// </summary>
    [Theory]
    [InlineData("""{"name": "Well", "file": "stone", "x": 0, "y": 0, "area": 1, "state": "ruined"}""", "", "nothing belongs to the area 'EventArea'")]
    [InlineData("""{"name": "Well", "file": "stome", "x": 0, "y": 0, "area": 1, "state": "ruined"},""" + Robot, "", "there is no picture 'stome' for 'Well'")]
    [InlineData("""{"name": "Mist", "file": "mest", "x": 0, "y": 0, "area": 1, "state": "closed"},""" + Robot, "", "no picture 'mest'")]
    [InlineData("""{"name": "Well", "file": "stone", "x": 0, "y": 0, "area": 4, "state": "ruined"},""" + Robot, "", "area 4, which has no ground")]
    [InlineData(Robot, "\"picked\": [\"Robot\"],", "give it a ruin and three looks")]
    [InlineData(Robot, "\"roaming\": [\"Robo\"],", "there is no thing 'Robo'; did you mean 'Robot'?")]
    public void MistakeInTheTownPlanIsReported(string things, string more, string message)
    {
        Write("pictures/stone.svg", """<svg viewBox="0 0 10 10"/>""");
        Write("town/town.json",
            $$"""{"map": 1, "painted": [0, 0, 256, 256], "view": [0, 0, 9, 9], "areas": [[1, -9, -9, 9, 9]], {{more}} "things": [{{things}}]}""");
        // Both steps report to the same Context, so the single mistake is counted over the two
        // together.
        new PlanStep().Build(Context);
        new MapStep().Build(Context);
        Assert.Contains(message, Assert.Single(Context.Mistakes), StringComparison.Ordinal);
    }

    /// <summary>The game and the builder each have a class MapSpace. Both must give the same results.</summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(-7, 12.5f, 2)]
    public void TheGameFindsTilesWhereTheBuilderPutsThem(float x, float y, float height)
    {
        // The short name is the builder's class, the full name the game's. The results must be
        // exactly equal, without a tolerance.
        var world = MapSpace.ToWorld(x, y, height);
        Assert.Equal(Wemble.Map.MapSpace.ToWorld(x, y, height), world);
        Assert.Equal(Wemble.Map.MapSpace.ToPixels(x, y, height), MapSpace.ToPixels(x, y, height));
        Assert.Equal(Wemble.Map.MapSpace.CameraOver(world), MapSpace.CameraOver(world));
        Assert.Equal(Wemble.Map.MapSpace.PixelsPerUnit, MapSpace.PixelsPerUnit);
    }
}
