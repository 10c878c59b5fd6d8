using System.Text.Json.Nodes;

namespace Wemble.LocalServices;

/// <summary>
/// Sends the configuration to games that start. It consists of content/data/Server/StartUp.json and of the sections that the other features
/// add.
/// </summary>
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

/// <summary>The configuration while the features add their sections.</summary>
/// <param name="Config">Sections for the whole game, such as "update_info" and "api_keys".</param>
/// <param name="Cohort">Sections for single features, by their keys.</param>
sealed record StartUpSections(StartingGame Game, JsonObject Config, JsonObject Cohort);
