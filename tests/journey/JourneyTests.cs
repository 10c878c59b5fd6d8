using Wemble.DevTools;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Journeys;

/// <summary>The whole loop from the first screen into levels and back. <c>stage journey</c> goes further.</summary>
public sealed class JourneyTests : InFolder
{
    [Fact]
    public void APlayerWhoOnlyTapsGetsThroughTheLevelsAndEveryCoinIsAccountedFor() => new Journey(folder, seed: 1).PlayTo(level: 5);

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoReadsEveryLineIsSoonInALevelAndSoonSeesWhatHisStarDoes(bool isEnglish)
    {
        double letIn = 0, inLevel = 0, taskSeen = 0;
        var journey = new Journey(folder, seed: 1)
        {
            ReadsAll = true,
            Began = run =>
            {
                if (isEnglish) TranslationUtil.SetEnglish();
                run.ReadInput += () =>
                {
                    if (run.Scenes.IsOpen("Splash") && !StartGate.CanLoadGame) letIn = run.Clock.Time;
                    if (inLevel == 0 && CoreContainer.LevelManager is { Grid.AcceptsTaps: true }) inLevel = run.Clock.Time;
                    if (!run.Get<MetaDataRepository>().IsTaskFinished(StoryRehearsal.FirstTask)) taskSeen = run.Clock.Time;
                };
            },
        };
        journey.PlayTo(level: 3);
        Assert.InRange(inLevel - letIn, 1, 100);
        Assert.InRange(taskSeen - letIn, inLevel - letIn, 300);
    }

    [Fact]
    public void TheSameSeedBringsTheSameGameToTheFrame()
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
                Began = run =>
                {
                    // A session's key is drawn where nobody can guess it, and the memory is the machine's.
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
    public void AGameThatIsKilledAgainAndAgainLosesAndDoublesNothing()
    {
        var journey = new Journey(folder, seed: 1);
        for (int kill = 0; kill < 12; kill++) journey.PlayUntilKilled(atMost: 60);
    }
}
