using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>
/// A scene with its steps. It can be a task of a day, which costs stars, or a feature's scene, a preview or a stroll.
/// </summary>
public sealed class TaskModel : IStoryTask
{
    /// <summary>SAVE: the keys of everything that is stored about the task contain this ID.</summary>
    public int Id { get; set; }

    /// <summary>The name of the task in reports.</summary>
    public string TaskName = "";

    /// <summary>The name of the task's picture.</summary>
    public string TaskIcon { get; set; } = "";

    /// <summary>The term of the task's title.</summary>
    public string TaskTitle = "";

    /// <summary>The price in stars. For a task in two parts, this is the price of both parts together.</summary>
    public int TaskStarCount;

    /// <summary>Whether this is the first task of its day. It costs nothing and plays automatically.</summary>
    public bool IsStartTask;

    /// <summary>Whether this is the last task of its day. After it the next day begins.</summary>
    public bool IsDayFinishTask;

    /// <summary>The IDs of the tasks that must be finished before this task opens.</summary>
    public List<int> PreRequairdModel = [];
    public List<Step> TaskStep = [];

    /// <summary>Whether the task has two parts. The player pays for each part separately.</summary>
    public bool IsTwoStepTask;
    public List<Step> TaskStep2 = [];

    /// <summary>How many stars the player pays to play the task, or one of its two parts.</summary>
    public int Cost => IsTwoStepTask ? TaskStarCount / 2 : TaskStarCount;

    /// <summary>Whether the task fills the day's progress bar.</summary>
    public bool CountsForProgress => !IsStartTask && !IsDayFinishTask;

    /// <summary>The steps of both parts.</summary>
    public IEnumerable<Step> AllSteps => TaskStep.Concat(TaskStep2);
}
