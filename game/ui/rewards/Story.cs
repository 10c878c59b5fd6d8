using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>
/// Connects the reward dialogs with the story of the garden. The map sets these callbacks. When it closes, only <see cref="FindTask"/>
/// stays; the others are null again.
/// </summary>
public sealed class Story
{
    /// <summary>Opens the list of the day's tasks.</summary>
    public Action? ShowTasks { get; set; }

    /// <summary>Plays a task from its first step.</summary>
    public Action<IStoryTask>? PlayTask { get; set; }

    /// <summary>Finds a task by its id. Returns null if there is none.</summary>
    public Func<int, IStoryTask?>? FindTask { get; set; }

    /// <summary>
    /// The task that puts a cosmetic reward into the garden. Null for other rewards. Some rewards only know the id of their task.
    /// </summary>
    public IStoryTask? TaskOf(RewardItem reward)
    {
        if (reward.TaskModel != null) return reward.TaskModel;
        return reward.TaskId is { } id ? FindTask?.Invoke(id) : null;
    }
}
