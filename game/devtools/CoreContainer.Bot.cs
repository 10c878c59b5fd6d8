using Wemble.DevTools;
using Wemble.Foundation;
using Wemble.Inventory;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Level;

public static partial class CoreContainer
{
    /// <summary>Plays the level by itself when it is told to.</summary>
    public static BotAgent? BotAgent { get => Shared<Core>.Get<BotAgent>(); set => Shared<Core>.Put(value); }
}
