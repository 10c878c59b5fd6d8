using Wemble.AdsAnalytics;

namespace Wemble.Tests;

static class Films
{
    /// <summary>Offers videos in all places from the first level on, also to players who haven't lost yet. They end at once.</summary>
    public static void OfferVideos(this Run run)
    {
        run.Get<StandInAds>().EndAtOnce();
        new HeartAdvController().Config.MinimumLevel = 0;
        new DoubleCoinAdvController().Config.MinimumLevel = 0;
        new TaskAdvController().Config.MinimumLevel = 0;

        var moves = new ExtraMoveAdvController().Config;
        moves.MinimumLevel = 0;
        moves.showAdAfterCountOfNotBuying = 0;

        var tool = new PowerupAdvController(isTournament: false).Config;
        tool.MinimumLevel = 0;
        tool.neededLose = 0;

        var booster = new LevelStartAdvController().Config;
        booster.MinimumLevel = 0;
        foreach (var kind in booster.possibleBoosters) kind!.startLevel = 0;
    }

    /// <summary>Writes a report in one line. Reports with many parameters are shortened to those about the level.</summary>
    public static string ToLine(this GameEvent e)
    {
        if (e is not { Service: "Adjust", Values.Count: > 2 }) return $"{e.Service} {e.Name} {e.Detail}".TrimEnd();
        var amounts = e.Values.Where(value => value.Name.EndsWith("_amount", StringComparison.Ordinal) && value.Value is not "")
            .Select(value => value.Value);
        return $"{e["feature_name"]} {e["activity_name"]} level={e["player_level"]} {e["page_source"]} page={e["page_number"]} step={e["activity_step"]} "
            + $"amounts={e["amount1"]},{e["amount2"]},{e["amount4"]} items={string.Join(',', amounts)}";
    }
}
