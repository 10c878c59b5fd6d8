using Wemble.Inventory;

namespace Wemble.Meta;

/// <summary>A scene and what it costs: a task of a day, a feature's scene, a preview or a stroll.</summary>
public sealed class TaskModel : IStoryTask
{
    /// <summary>SAVE: all that is stored of the task stands under it.</summary>
    public int Id { get; set; }

    /// <summary>Its name in reports.</summary>
    public string TaskName = "";

    /// <summary>The name of its picture.</summary>
    public string TaskIcon { get; set; } = "";

    /// <summary>The term of its title.</summary>
    public string TaskTitle = "";
    public int TaskStarCount;

    /// <summary>Plays by itself when its day begins, and is free.</summary>
    public bool IsStartTask;
    public bool IsDayFinishTask;

    /// <summary>The ids of the tasks that must be finished before it opens.</summary>
    public List<int> PreRequairdModel = [];
    public List<Step> TaskStep = [];

    /// <summary>It is played in two halves, each paid for by itself.</summary>
    public bool IsTwoStepTask;
    public List<Step> TaskStep2 = [];

    /// <summary>The stars that one tap on it takes.</summary>
    public int Cost => IsTwoStepTask ? TaskStarCount / 2 : TaskStarCount;

    public bool CountsForProgress => !IsStartTask && !IsDayFinishTask;

    /// <summary>The steps of both halves.</summary>
    public IEnumerable<Step> AllSteps => TaskStep.Concat(TaskStep2);
}
