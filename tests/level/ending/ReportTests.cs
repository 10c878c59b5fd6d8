using Wemble.AdsAnalytics;
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class ReportTests
{
    /// <summary>Records the reports from now on. Each call of the returned function gives the reports since the last call.</summary>
    static Func<string[]> Listen(PlayedLevel played)
    {
        var lines = new List<string>();
        played.Run.Get<EventJournal>().Added += e =>
        {
            if (e.Values?.Contains(("feature_name", "adv")) != true) lines.Add(e.ToLine());
        };
        return () =>
        {
            string[] news = [.. lines];
            lines.Clear();
            return news;
        };
    }

    static void ContinueTwice(PlayedLevel played)
    {
        played.Inventory.CurrentCoin = 5000;
        for (int turn = 0; turn < 2; turn++)
        {
            played.Lose();
            played.Hand.Tap("continue");
            played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
        }
    }

    [Fact]
    public void WonLevelIsReportedFromItsStartToTheMap()
    {
        using var played = new PlayedLevel(number: 0);
        var news = Listen(played);
        CoreContainer.GameLevelController.HasBoosterBomb = true;
        played.Start(10, withLesson: false);
        Assert.Equal(["GameAnalytics Start 10", "Firebase level_start level=10", "Adjust load10",
            "match load level=10 normal page=0 step= amounts=0,0,0 items=0,1,0"], news());

        LevelRewardConfig.Current.NormalLevelCoin = 40;
        ContinueTwice(played);
        played.Run.Get<LevelAnalyticsPrefs>().UsedRakeInOneRound = 1;
        played.Win();
        Assert.Equal(["Adjust wins10", "Metrix wonab", "GameAnalytics Complete 10:2"], news());

        played.Until(() => played.Dialog is WinPopup);
        Assert.Equal("Win Screen", AnalyticsPref.GetLastLocation());
        played.TapOnToTheMap();
        Assert.Equal([$"match win level=10 normal page=5 step=2 amounts={45 - 900 - 1400},1,0 items=0,1,0", "Firebase level_up level=11"],
            news());
        Assert.Equal("Map", AnalyticsPref.GetLastLocation());
    }

    [Fact]
    public void EachLossIsReportedButItsMilestoneOnlyOnce()
    {
        using var played = new PlayedLevel(number: 0);
        played.Start(5, withLesson: false);
        var news = Listen(played);
        ContinueTwice(played);
        played.GiveUp();
        Assert.Equal(["Adjust lose05", "GameAnalytics Fail 5 score=2",
            "match lose level=5 normal page=12 step=2 amounts=-2300,0,-1 items=0,0,0"], news());

        played.Start(5, withLesson: false);
        played.GiveUp();
        Assert.Equal(
            [
                "GameAnalytics Start 5", "Firebase level_start level=5", "match load level=5 normal page=0 step= amounts=0,0,0 items=0,0,0",
                "GameAnalytics Fail 5 score=2", "match lose level=5 normal page=12 step=0 amounts=0,0,-1 items=0,0,0",
            ],
            news());
        var prefs = played.Run.Get<Prefs>();
        Assert.Equal((2, 2, 0), (prefs.Int("LevelAnalytics_Reries_Level_5"), prefs.Int("LevelAnalytics_Lose_Level_5"),
            prefs.Int("LevelAnalytics_Lose_Level_4")));
    }

    [Theory]
    [InlineData(0, "back")]
    [InlineData(1, "Fail back")]
    public void LeavingIsReportedAsAFailureOnlyAfterAMove(int moves, string expectedReports)
    {
        using var played = new PlayedLevel();
        var news = Listen(played);
        for (int i = 0; i < moves; i++) played.Level.SpendMove();
        CoreContainer.LevelExit!.ExitCurrentLevel();
        Assert.Equal(expectedReports, string.Join(' ', news().Select(report => report.Split(' ')[1])));
    }

    [Fact]
    public void LessonReportsItsStepsEachTimeAndTheEndOfAllLessonsOnce()
    {
        using var played = new PlayedLevel(number: 0);
        const string Lesson = "GameAnalytics Design Tutorial";
        string[] ReportsOfALesson()
        {
            var news = Listen(played);
            played.Start(6);
            played.Until(() => played.Level.tutorialShownInLevel);
            played.Level.Object.Find<TutorialManager>()!.FinishStep();
            return [.. news().SkipWhile(report => !report.StartsWith(Lesson, StringComparison.Ordinal))];
        }
        string start = $"{Lesson}:10033:LessonStart:core:6";
        string step = $"{Lesson}:10034:Step1:core:6";
        string end = $"{Lesson}:10035:LessonEnd:core:6";
        Assert.Equal([start, step, "Adjust step34", "Adjust tutend", "Metrix tutnd", "Firebase tutorial_end", end], ReportsOfALesson());
        Assert.Equal([start, step, end], ReportsOfALesson());
    }

    [Theory]
    [InlineData(1, true, "play", "Adjust panel1|GameAnalytics Design Tutorial:10006:PreLevelPanel:meta:1|Adjust play01",
        "GameAnalytics Design Tutorial:10006:PreLevelPanel:meta:1")]
    [InlineData(2, false, "play", "Adjust panel2|Adjust play02", "")]
    [InlineData(3, false, "play", "", "")]
    [InlineData(10, false, "take", "GameAnalytics Design Tutorial:10044:TrowelUnlockPopUp:meta:10", "")]
    public void FirstViewOfThePreLevelPanelIsReportedOnce(int level, bool isFromTutorial, string button, string first, string second)
    {
        using var played = new PlayedLevel(number: 0);
        PopupManager.InFrontOf(new SceneObject("camera", played.Run.Root).Add<Camera>());
        var news = Listen(played);
        foreach (string expectedReports in new[] { first, second })
        {
            var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
            panel.SetCurrentLevel(level);
            panel.IsFromTutorial = isFromTutorial;
            played.Run.Play(1);
            played.Hand.TryTap(button);
            played.Run.Play(1);
            Assert.Equal(expectedReports, string.Join('|', news()));
            MainContainer.PopupManager.RemoveAllDialogs();
        }
    }
}
