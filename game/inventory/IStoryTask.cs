namespace Wemble.Inventory;

/// <summary>A task of the story, as far as rewards know it.</summary>
public interface IStoryTask
{
    int Id { get; }

    /// <summary>The name of its picture.</summary>
    string TaskIcon { get; }
}
