using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Journeys;

/// <summary>The whole loop from the first screen into levels and back. <c>stage journey</c> goes further.</summary>
public sealed class JourneyTests : InFolder
{
    [Fact]
    public void PlayerWhoOnlyTapsFinishesTheLevelsAndEachCoinIsAccountedFor() => new Journey(folder, seed: 1).PlayTo(level: 5);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PlayerWhoReadsEverythingReachesTheFirstLevelAndTaskInTime(bool isEnglish)
    {
        double splashEnd = 0, levelStart = 0, taskStart = 0;
        var journey = new Journey(folder, seed: 1)
        {
            ReadsAll = true,
            OnStarted = run =>
            {
                if (isEnglish) TranslationUtil.SetEnglish();
                run.ReadInput += () =>
                {
                    if (run.Scenes.IsOpen("Splash") && !StartGate.CanLoadGame) splashEnd = run.Clock.Time;
                    if (levelStart == 0 && CoreContainer.LevelManager is { Grid.AcceptsTaps: true }) levelStart = run.Clock.Time;
                    if (!run.Get<MetaDataRepository>().IsTaskFinished(TaskStates.FirstPaidTask)) taskStart = run.Clock.Time;
                };
            },
        };
        journey.PlayTo(level: 3);
        Assert.InRange(levelStart - splashEnd, 1, 100);
        Assert.InRange(taskStart - splashEnd, levelStart - splashEnd, 300);
    }

    [Fact]
    public void SameSeedGivesTheSameGameFrameByFrame()
    {
        var first = Diary("first");
        Assert.True(first.Count > 100);
        Assert.Equal(first, Diary("second"));

        List<string> Diary(string name)
        {
            var lines = new List<string>();
            void Write(Run run, string line) => lines.Add($"{run.Clock.Frame}: {line}");
            var journey = new Journey(Path.Combine(folder, name), seed: 5)
            {
                OnStarted = run =>
                {
                    // The seed doesn't decide these two: session keys must be secret, and the memory depends on the computer.
                    run.Logged += line =>
                        Write(run, line.StartsWith("Session:") || line.StartsWith("AllocatedPercentage") ? "not by the seed" : line);
                    run.Get<Sounds>().Played += sound => Write(run, sound);
                    run.Get<EventJournal>().Added += e => Write(run, $"{e}");
                },
            };
            journey.PlayTo(level: 3);
            return lines;
        }
    }

    [Fact]
    public void GameThatIsKilledAgainAndAgainLosesAndDoublesNothing()
    {
        var journey = new Journey(folder, seed: 1);
        for (int kill = 0; kill < 12; kill++) journey.PlayUntilKilled(atMost: 60);
    }

    [Fact]
    public void RewardsInADialogThatIsOpenWhenThePlayerClosesTheGameAreAccountedFor()
    {
        int closedDialogs = 0;
        var journey = new Journey(folder, seed: 1)
        {
            FollowsStory = true,
            OnStarted = run => run.ReadInput += () =>
            {
                var exit = run.Get<GameExit>();
                if (exit.IsRequested || MainContainer.PopupManager?.Top is not RewardDialog) return;
                closedDialogs++;
                exit.Quit();
            },
        };
        journey.PlayTo(level: 8);
        Assert.NotEqual(0, closedDialogs);
    }
}
