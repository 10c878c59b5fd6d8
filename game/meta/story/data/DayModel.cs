using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>One day of the story: its tasks, and the gifts for finishing them.</summary>
public sealed class DayModel
{
    public string Name = "";

    /// <summary>The first day has the number 1.</summary>
    public int DayNumber;
    public List<TaskModel> Tasks = [];
    public List<RewardProgressData> RewardProgressDatas = [];

    /// <summary>The names of all areas of the map that are open on this day.</summary>
    public List<string> AreaEntities = [];

    public TaskModel? GetStartTask() => Tasks.Find(task => task.IsStartTask);

    public TaskModel? FindTaskWithId(int taskId) => Tasks.Find(task => task.Id == taskId);

    /// <summary>Returns how many tasks count for the day's progress bar.</summary>
    public int GetTotalTaskCountWhitoutFinishDay() => Tasks.Count(task => task.CountsForProgress);
}
