using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;

namespace Wemble.Meta;

/// <summary>The developers' ways about the story. Day and task count from 1.</summary>
[Category("Story")]
sealed class StoryOptions(Run run)
{
    const string DailyRewardPath = "popups/daily-reward";

    public int DayForTest { get; set; } = 1;
    public int TaskIndexForTest { get; set; } = 2;

    TaskModel? Chosen => StoryRehearsal.TaskAt(DayForTest, TaskIndexForTest);

    public void SetDataBase()
    {
        if (Chosen is { } task) StoryRehearsal.SetDataBase(task.Id);
    }

    public void DoAllPreviousTask()
    {
        if (Chosen is { } task) StoryRehearsal.DoAllPreviousTask(task.Id);
    }

    /// <summary>In the town as it is just before.</summary>
    public void PlayChosenTask()
    {
        if (Chosen is not { } task) return;
        StoryRehearsal.TestAtNextEntry(task);
        StoryRehearsal.DoAllPreviousTask(task.Id);
    }

    /// <summary>The day's first task, in the town as it is.</summary>
    public void TaskTest()
    {
        if (StoryRehearsal.TaskAt(DayForTest, 1) is { } task) MetaContainer.MetaGameController?.RunScenarioTask(task);
    }

    public void TestTaskReward()
    {
        if (run.Get<MetaDataRepository>().FindDayModel(2)?.RewardProgressDatas is [_, var gift, ..])
            MainContainer.PopupManager.ShowDialog<RewardPopup>(RewardPopup.Path).SetConfig(gift.RewardItems, AnalyticsEventType.TaskDayReward);
    }

    public void TestDailyReward()
    {
        if (run.Get<Templates>().Has(DailyRewardPath)) MainContainer.PopupManager.ShowDialog<BasePopup>(DailyRewardPath);
    }
}
