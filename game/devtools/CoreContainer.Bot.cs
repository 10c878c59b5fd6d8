using Wemble.DevTools;

namespace Wemble.Level;

public static partial class CoreContainer
{
    /// <summary>Plays the level by itself when it is told to.</summary>
    public static BotAgent? BotAgent { get => Shared<Core>.Get<BotAgent>(); set => Shared<Core>.Put(value); }
}
