using System.Numerics;
using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>Shows the whole board with room for the panels beside it, in any window.</summary>
public sealed class LevelCamera(Camera camera, Grid grid, LevelRuntimeModel level) : Component
{
    const float PanelColumns = 6, FreeRows = 1, StepSize = 1.5f, RiseForTools = 1, StepSeconds = .3f;

    /// <summary>From 0, near, to 1, away.</summary>
    float stepped;
    float rise;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += Fit;
        Fit();
    }

    protected override void Started() => grid.Looks.SteppedBack += away => StepBack(away, RiseForTools);
    protected override void Destroyed() => Run.Get<Screen>().Changed -= Fit;

    void Fit()
    {
        camera.Size = NearSize + StepSize * stepped;
        camera.Object.Position = camera.Object.Position with { Y = rise * stepped };
    }

    float NearSize
    {
        get
        {
            var screen = Run.Get<Screen>().Size;
            float aspect = screen.X / screen.Y, height = level.Row + FreeRows, wanted = (level.Col + PanelColumns) / height;
            return height / 2 * Math.Max(1, wanted / aspect);
        }
    }

    /// <summary>Away, to show what stands above the board, and near again.</summary>
    /// <param name="riseBy">How far the view goes up on its way back.</param>
    public Tween StepBack(bool away, float riseBy = 0)
    {
        if (away) rise = riseBy;
        return Object.Value(stepped, away ? 1 : 0, StepSeconds, value =>
        {
            stepped = (float)value;
            Fit();
        });
    }

    /// <summary>Where a place on the screen will lie once the view is near again: what sets off now arrives then.</summary>
    public Vector3 OnceNear(Vector3 place)
    {
        var middle = camera.Object.Position;
        return (place - middle) * (NearSize / camera.Size) + middle with { Y = 0 };
    }
}
