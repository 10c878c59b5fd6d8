using Wemble.Host;
using Wemble.Level;

namespace Wemble.DevTools;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class DevToolsSetup
{
    public static void Register(Run run)
    {
        run.Get<Foundation.DebugSockets>().Options.Add(Foundation.FeaturesType.DevTools, new GameSaveLoadManager(run));
        run.Get<LevelScene>().Built += parts => CoreContainer.BotAgent = parts.Root.Add(new BotAgent(parts.Level, parts.Grid));
    }
}
