using Wemble.DevTools;

namespace Wemble.Level;

public static partial class CoreContainer
{
    /// <summary>The bot of the open level. It plays once <see cref="BotAgent.StartRunning"/> is called.</summary>
    public static BotAgent? BotAgent { get => Shared<Core>.Get<BotAgent>(); set => Shared<Core>.Put(value); }
}
