using Wemble.Host;

namespace Wemble.Meta;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class MetaSetup
{
    public static void Register(Run run)
    {
        run.Scenes.Register(MetaScene.Path, MetaScene.Build);
    }
}
