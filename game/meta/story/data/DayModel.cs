using Wemble.Inventory;

namespace Wemble.Meta;

public sealed class DayModel
{
    public string Name = "";

    /// <summary>From 1.</summary>
    public int DayNumber;
    public List<TaskModel> Tasks = [];
    public List<RewardProgressData> RewardProgressDatas = [];

    /// <summary>The main elements of all areas that are open on this day.</summary>
    public List<string> AreaEntities = [];

    public TaskModel? GetStartTask() => Tasks.Find(task => task.IsStartTask);

    public TaskModel? FindTaskWithId(int taskId) => Tasks.Find(task => task.Id == taskId);

    /// <summary>The tasks that fill the day's bar.</summary>
    public int GetTotalTaskCountWhitoutFinishDay() => Tasks.Count(task => task.CountsForProgress);
}
