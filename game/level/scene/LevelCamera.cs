using System.Numerics;
using Wemble.Board;
using Wemble.Ui;

namespace Wemble.Level;

/// <summary>Shows the whole board with room for the panels beside it, in any window.</summary>
public sealed class LevelCamera(Camera camera, Grid grid, LevelRuntimeModel level) : Component
{
    const float PanelColumns = 6, FreeRows = 1, StepSize = 1.5f, RiseForTools = 1, StepSeconds = .3f;

    /// <summary>From 0, near, to 1, away.</summary>
    float stepped;
    float rise;

    /// <summary>Pixels of the interface that stay free below the board: now, and once the view has come to rest.</summary>
    float room, roomWanted;

    protected override void Created()
    {
        Run.Get<Screen>().Changed += Fit;
        Fit();
    }

    protected override void Started() => grid.Visuals.ZoomedOutChanged += away => StepBack(away, RiseForTools);
    protected override void Destroyed() => Run.Get<Screen>().Changed -= Fit;

    void Fit()
    {
        var (size, y) = NearView(room);
        camera.Size = size + StepSize * stepped;
        camera.Object.Position = camera.Object.Position with { Y = y + rise * stepped };
    }

    (float Size, float Y) NearView(float freePixels)
    {
        var screen = Run.Get<Screen>().Size;
        float aspect = screen.X / screen.Y, height = level.Row + FreeRows;
        float free = freePixels / Math.Max(Theme.ScreenHeight, Theme.ScreenWidth / aspect);
        float size = Math.Max(height / (1 - free), (level.Col + PanelColumns) / aspect) / 2;
        return (size, Math.Min(0, size * (1 - 2 * free) - height / 2));
    }

    /// <summary>For the words of a lesson: the board moves up, and gets smaller where it must.</summary>
    public void KeepFreeBelow(float pixels, double seconds)
    {
        roomWanted = pixels;
        if (seconds > 0) Object.Value(room, pixels, seconds, SetRoom).With(Ease.InOutSine);
        else SetRoom(pixels);
    }

    void SetRoom(double pixels)
    {
        room = (float)pixels;
        Fit();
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
        var (size, y) = NearView(roomWanted);
        return (place - middle) * (size / camera.Size) + middle with { Y = y };
    }
}
