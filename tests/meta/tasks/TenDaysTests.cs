using Wemble.Meta;

namespace Wemble.Tests.Meta;

public sealed class TenDaysTests
{
    /// <summary>This also reads every step, so the test fails if a step contains a sound or value that the game doesn't know.</summary>
    [Fact]
    public void TheLevelsPayForTheWholeStoryAndEveryChoiceIsOfferedOnce()
    {
        using var map = new MapScene();
        var store = map.Run.Get<MetaDataRepository>();
        var days = store.GetDayDataList();
        var tasks = days.SelectMany(day => day.Tasks).ToList();
        var chosen = tasks.SelectMany(task => task.AllSteps).Select(step => step.ElementDynamicConfig).OfType<string>().ToList();
        var gifts = days.SelectMany(day => day.RewardProgressDatas).SelectMany(gift => gift.RewardItems);

        Assert.Equal((10, 70, 103), (days.Count, tasks.Count, tasks.Sum(task => task.TaskStarCount)));
        Assert.True(store.MaxLevel >= 103);
        Assert.Equal((21, 21), (chosen.Count, chosen.Distinct().Count()));
        Assert.Equal(2260, gifts.Where(gift => gift.Type == RewardType.Coin).Sum(gift => gift.Value));
        Assert.All(map.Run.Get<StoryBook>().Strolls, person => Assert.Equal(3, person.taskModels.Count));
    }
}
