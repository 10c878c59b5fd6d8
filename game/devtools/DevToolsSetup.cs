using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.DevTools;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class DevToolsSetup
{
    public static void Register(Run run)
    {
        run.Get<LevelScene>().Built += parts => CoreContainer.BotAgent = parts.Root.Add(new BotAgent(parts.Level, parts.Grid));
    }
}
