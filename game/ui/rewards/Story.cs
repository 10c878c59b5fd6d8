using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>How the dialogs of rewards reach the story of the garden. Only the map has one.</summary>
public sealed class Story
{
    /// <summary>Opens the list of the day's tasks.</summary>
    public Action? ShowTasks { get; set; }

    /// <summary>Plays a task from its first step.</summary>
    public Action<IStoryTask>? PlayTask { get; set; }

    /// <summary>The task of an id; null when there is none.</summary>
    public Func<int, IStoryTask?>? FindTask { get; set; }

    /// <summary>The task that puts a cosmetic into the garden, also where the reward knows only its id.</summary>
    public IStoryTask? TaskOf(RewardItem reward) => reward.TaskModel ?? (reward.TaskId is { } id ? FindTask?.Invoke(id) : null);
}
