using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Passes;

namespace Wemble.Stage;

/// <summary>
/// The season pass in any state: <c>--season nowruz|summer|mehregan|yalda --step N --point N --medals N --stack N --taken N --ticket --lessons</c>.
/// </summary>
static class SeasonActs
{
    const int SecondDay = 10011;

    /// <summary>A season that runs and has introduced itself.</summary>
    public static void Join(Run run, bool withLessons = false)
    {
        SeasonPassLogic.StartSeason(run.Clock.Now);
        SeasonPassLogic.Activate();
        foreach (string repair in new[] { "SeasonPass_Simorgh_Step_BugFix", "RobotSeasonPass_BugFix" }) PlayerPrefHelper.SetBool(repair, true);
        if (withLessons) return;
        SeasonPassPref.SetShownMainTutorial();
        SeasonPassPref.SetShownCoreUiTutorial();
        SeasonPassPref.FiveExtraMoveTutorialShown = true;
    }

    static void Prepare(Run run, Options options)
    {
        Till.Open();
        Dress(options.Text("season", "nowruz"));
        Join(run, options.Has("lessons"));
        SeasonPassPref.IsVIP = options.Has("ticket");
        MainContainer.SeasonPassContainer.Place = new(options.Int("step", 0), options.Int("point", 0), options.Int("medals", 0), options.Int("stack", 0));
        for (int step = 0; step < options.Int("taken", 0); step++)
        {
            SeasonPassPref.SetFreeRewardClaimed(step, true);
            SeasonPassPref.SetVipRewardClaimed(step, SeasonPassPref.IsVIP);
        }
    }

    static void Dress(string season)
    {
        string[] seasons = ["nowruz", "summer", "mehregan", "yalda"];
        string json = StoredJson.Write(SeasonPassConfig.Local).Replace("Looks/Nowruz", $"Looks/{char.ToUpperInvariant(season[0])}{season[1..]}")
            .Replace("nowruz", season).Replace("scenes/20000", $"scenes/{20000 + Array.IndexOf(seasons, season)}");
        ABTestRepository.AbTestableConfig(SeasonPassConfig.Key).Save(json);
    }

    [Act("season-pass")]
    static void Track(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenMap(run);
        MainContainer.SeasonPassContainer.IsScrolledOnetime = true;
        SeasonPassMainPopup.Open();
    }

    [Act("golden-ticket")]
    static void Ticket(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenMap(run);
        SeasonPassVipPopup.Open();
    }

    [Act("season-medals", OpensDialog = false)]
    static void Medals(Run run, Options options)
    {
        Prepare(run, options);
        MainContainer.SeasonPassContainer.PointClaimedFromLevel = SeasonPassPref.CollectedPoint = options.Int("medals", 3);
        StoryRehearsal.StartAt(SecondDay);
        var load = run.Scenes.Open("Meta");
        run.PlayUntil(() => load.IsDone && MetaContainer.MetaGameController!.IsMapSeen);
    }

    [Act("season-level", OpensDialog = false)]
    static void InLevel(Run run, Options options)
    {
        Prepare(run, options);
        Acts.OpenLevel(run);
    }

    /// <summary>Its scene and what follows, as a player meets them.</summary>
    [Act("season-start", OpensDialog = false)]
    static void Start(Run run, Options options)
    {
        Dress(options.Text("season", "nowruz"));
        StoryRehearsal.StartAt(SecondDay);
        MainContainer.MetaInventory.LastLevel = SeasonPassConfig.Local.ActivisionLevel;
        Acts.OpenMap(run);
    }

    [Act("season-over", OpensDialog = false)]
    static void Over(Run run, Options options)
    {
        Prepare(run, options);
        SeasonPassPref.FinishTime = run.Clock.Utc;
        StoryRehearsal.StartAt(SecondDay);
        Acts.OpenMap(run);
    }
}
