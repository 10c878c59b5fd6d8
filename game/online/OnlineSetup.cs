using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Online;

/// <summary>Makes this room's scenes, dialogs and services known to the run, and plugs them in.</summary>
static class OnlineSetup
{
    public static void Register(Run run)
    {
        using var here = run.Enter();
        run.Scenes.Keep(run.Root.Make("online", o =>
        {
            Shared<Main>.Put(o.Add<JwtContainer>());
            o.Add<AfterLevelUpdateRequester>();
        }));
    }
}
