using Wemble.Inventory;

namespace Wemble.Meta;

/// <param name="TaskIcon">The name of its picture.</param>
public sealed record TaskModel(int Id, string TaskIcon) : IStoryTask;
