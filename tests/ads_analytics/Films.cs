using Wemble.AdsAnalytics;

namespace Wemble.Tests;

static class Films
{
    /// <summary>Films that end at once, offered from the first level on and to players who have lost nothing yet.</summary>
    public static void OfferFilms(this Run run)
    {
        run.Get<StandInAds>().EndAtOnce();
        new HeartAdvController().Config.MinimumLevel = new DoubleCoinAdvController()
            .Config.MinimumLevel = new TaskAdvController().Config.MinimumLevel = 0;
        var (moves, tool, booster) = (new ExtraMoveAdvController().Config, new PowerupAdvController(isTournament: false)
            .Config, new LevelStartAdvController().Config);
        moves.MinimumLevel = moves.showAdAfterCountOfNotBuying = tool.MinimumLevel = tool.neededLose = booster.MinimumLevel = 0;
        foreach (var kind in booster.possibleBoosters) kind!.startLevel = 0;
    }

    /// <summary>A report in one line. Of one with many parameters, those that tell of the level and are filled.</summary>
    public static string Line(this GameEvent e)
    {
        if (e is not { Service: "Adjust", Values.Count: > 2 }) return $"{e.Service} {e.Name} {e.Detail}".TrimEnd();
        var amounts = e.Values.Where(value => value.Name.EndsWith("_amount", StringComparison.Ordinal) && value.Value is not "")
            .Select(value => value.Value);
        return $"{e["feature_name"]} {e["activity_name"]} level={e["player_level"]} {e["page_source"]} page={e["page_number"]} step={e["activity_step"]} "
            + $"amounts={e["amount1"]},{e["amount2"]},{e["amount4"]} items={string.Join(',', amounts)}";
    }
}
