using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Meta;

/// <summary>Makes this folder's scenes, templates and dialogs known to the run.</summary>
static class MetaSetup
{
    public static void Register(Run run)
    {
        run.Scenes.Register(MetaScene.Path, MetaScene.Build, "town", "interface");
        run.Get<Templates>().Register(UpdateForNewLevel.Path, o => o.Add(new UpdateForNewLevel()));
        CoverTheWayIntoLevels(run);
    }

    static void CoverTheWayIntoLevels(Run run)
    {
        using var here = run.Enter();
        run.Scenes.Keep(run.Root.Make("loading", o => MainContainer.LoadingCanvas = o.Add(new LoadingCanvas())));
        run.Get<LevelScene>().Built += parts => parts.Start.LiftCurtain = MainContainer.LoadingCanvas.Lift;
    }
}
