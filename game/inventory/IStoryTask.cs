namespace Wemble.Inventory;

/// <summary>The part of a story task that rewards need.</summary>
public interface IStoryTask
{
    int Id { get; }

    /// <summary>The name of its picture.</summary>
    string TaskIcon { get; }
}
