using Wemble.Host;

namespace Wemble.Board;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class BoardSetup
{
    public static void Register(Run run)
    {
        TileFactory.RegisterTemplates(run.Get<Templates>());
    }
}
