using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>What a game is told at its start: content/data/Server/StartUp.json, and the features' sections.</summary>
sealed class StartUpFeature : Feature
{
    public override void Map(Routes routes) => routes.Open.MapPost("/info", (World world, StartingGame game) =>
    {
        var sections = new StartUpSections(game, world.Content.Tree("data/Server/StartUp").AsObject(), []);
        foreach (var feature in Features.All) Features.Try(world, feature.GetType().Name, () => feature.AddToStartUp(world, sections));
        var data = new JsonObject { ["config"] = sections.Config };
        if (sections.Cohort.Count > 0) data["cohortConfig"] = sections.Cohort;
        return new { msg = "ok", data };
    });
}

sealed record StartingGame(string deviceId, string clientVersion = "", string market = "", string cohort = "");

/// <param name="Config">For the game as a whole: "update_info", "iap_determiner", "api_keys".</param>
/// <param name="Cohort">The features' remote configurations, by their keys.</param>
sealed record StartUpSections(StartingGame Game, JsonObject Config, JsonObject Cohort);
