using Wemble.Meta;

namespace Wemble.Tests.Meta;

public sealed class TenDaysTests
{
    /// <summary>This also reads every step, so the test fails if a step contains a sound or value that the game doesn't know.</summary>
    [Fact]
    public void LevelsGiveEnoughStarsForTheStoryAndEachChoiceIsOfferedOnce()
    {
        using var map = new MapScene();
        var store = map.Run.Get<MetaDataRepository>();
        var days = store.GetDayDataList();
        var tasks = days.SelectMany(day => day.Tasks).ToList();
        var chosen = tasks.SelectMany(task => task.AllSteps).Select(step => step.ElementDynamicConfig).OfType<string>().ToList();
        var gifts = days.SelectMany(day => day.RewardProgressDatas).SelectMany(gift => gift.RewardItems);

        string sources = Path.Combine(Path.GetDirectoryName(ContentFolder.Find(new()))!, "story");
        string[] story = [.. Directory.GetFiles(sources, "*.story").SelectMany(File.ReadLines)];
        int Written(string head) => story.Count(line => line.StartsWith(head, StringComparison.Ordinal));

        Assert.Equal((Written("day "), Written("task ")), (days.Count, tasks.Count));
        Assert.InRange(tasks.Sum(task => task.TaskStarCount), days.Count, store.MaxLevel);
        Assert.NotEmpty(chosen);
        Assert.Distinct(chosen);
        Assert.NotEqual(0, gifts.Coins());
        Assert.Equal(Written("stroll "), map.Run.Get<StoryBook>().Strolls.Sum(person => person.taskModels.Count));
    }
}
