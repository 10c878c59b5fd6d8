using Wemble.Foundation;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Meta;

/// <param name="TaskIcon">The name of its picture.</param>
public sealed record TaskModel(int Id, string TaskIcon) : IStoryTask;
