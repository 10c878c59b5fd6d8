using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>Shows the whole board with room for the panels beside it, in any window.</summary>
public sealed class LevelCamera(Camera camera, Grid grid, LevelRuntimeModel level) : Component
{
    const float PanelColumns = 6, FreeRows = 1, StepSize = 1.5f, StepRise = 1, StepSeconds = .3f;

    /// <summary>From 0, near, to 1, away.</summary>
    float stepped;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += Fit;
        Fit();
    }

    protected override void Started() => grid.Looks.SteppedBack += away => StepBack(away);
    protected override void Destroyed() => Run.Get<Screen>().Changed -= Fit;

    void Fit()
    {
        var screen = Run.Get<Screen>().Size;
        float aspect = screen.X / screen.Y, height = level.Row + FreeRows, wanted = (level.Col + PanelColumns) / height;
        camera.Size = height / 2 * Math.Max(1, wanted / aspect) + StepSize * stepped;
        camera.Object.Position = camera.Object.Position with { Y = StepRise * stepped };
    }

    /// <summary>Away, to show what stands above the board, and near again.</summary>
    public Tween StepBack(bool away) => Object.Value(stepped, away ? 1 : 0, StepSeconds, value =>
    {
        stepped = (float)value;
        Fit();
    });
}
