using Wemble.Inventory;
using Wemble.Meta;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

/// <summary>Reward dialogs that start something in the story of the garden.</summary>
public class StoryRewardTests
{
    static readonly RewardItem divan = new(RewardType.Cosmetic, 1) { TaskModel = new TaskModel { Id = 7, TaskIcon = "iso-divan" } };

    [Theory]
    [InlineData(0)]
    [InlineData(50)]
    public void OneTapGivesTheGoodsAndThenPlaysTheSceneOfTheCosmetic(int coins)
    {
        using var map = new MapScene();
        var told = new List<string>();
        map.Run.Get<Story>().PlayTask = task => told.Add($"task {task.Id} with {MapScene.Inventory.CurrentCoin}");
        MapScene.Popups.ShowDialog<ComingSoonPopup>(ComingSoonPopup.Path);
        var gift = MapScene.Popups.ShowDialog<GiftUnpackerPopup>(GiftUnpackerPopup.Path);
        gift.SetConfig([divan, new(RewardType.Coin, coins)], AnalyticsEventType.None, () => told.Add("finished"));
        gift.OnExit(() => told.Add("gone"));
        map.Run.Play(.3);
        map.Hand.Tap("go on");
        map.Until("the task plays", () => told.Count > 0);
        map.Run.Play(.4);
        Assert.Same(gift, MapScene.Popups.Top);
        map.Run.Play(.2);
        Assert.Null(MapScene.Popups.Top);
        Assert.Equal([$"task 7 with {2000 + coins}", "finished", "gone"], told);
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void TaskListFollowsAChestIfTheCallerWantsIt(bool shouldNotShowTaskPopup, int times)
    {
        using var map = new MapScene();
        int shown = 0;
        map.Run.Get<Story>().ShowTasks = () => shown += MapScene.Popups.Top == null ? 1 : 100;
        MapScene.Popups.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(null, AnalyticsEventType.None, shouldNotShowTaskPopup);
        GiftTests.TapUntilClosed(map.Run, map.Hand);
        Assert.Equal(times, shown);
    }

    [Fact]
    public void ACosmeticInAListShowsItsPictureAndNoAmount()
    {
        using var map = new MapScene();
        var bubble = ProgressRewardBubble.Show(MetaContainer.MetaHudPanel!.Stars, [divan], () => { }, downward: true);
        map.Run.Play(.5);
        Assert.Contains(bubble.Object.FindAllBelow<Wemble.Host.Sprite>(), sprite => sprite.Picture?.Name == "iso-divan");
        Assert.False(map.Hand.Sees("x۱"));
    }
}
