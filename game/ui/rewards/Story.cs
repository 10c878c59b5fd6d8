using Wemble.Inventory;

namespace Wemble.Ui;

/// <summary>Where the story of the garden joins the map. While it has not, there are no tasks, and no button for them.</summary>
public sealed class Story
{
    /// <summary>Opens the list of the day's tasks.</summary>
    public Action? ShowTasks { get; set; }

    /// <summary>Plays a task from its first step.</summary>
    public Action<IStoryTask>? PlayTask { get; set; }
}
