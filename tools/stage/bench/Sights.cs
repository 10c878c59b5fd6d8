using System.Numerics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>The moments that drawing is measured and proved by.</summary>
static class Sights
{
    public const int PinwheelLevel = 39;

    public static Load OpenLevel(Run run, int level)
    {
        CoreContainer.GameLevelController.LoadedLevelNumber = level;
        run.Get<Prefs>().Set($"core_tutorial_{level}", 1);  // a lesson would refuse the tap
        return run.Scenes.Open(LevelScene.Path);
    }

    /// <summary>The two in the middle of their level: together they clear the whole board.</summary>
    public static void TapPinwheels(Run run)
    {
        var grid = CoreContainer.LevelManager!.Grid;
        run.PlayUntil(() => grid.AcceptsTaps && grid.IsSettled);
        grid.UserClickOnCell(grid.GetCellAt(6, 4)!);
    }

    /// <summary>Restored, with everybody in it.</summary>
    public static Load OpenTown(Run run)
    {
        Meta.StoryRehearsal.StartAt(Meta.StoryRehearsal.TheEnd);
        return Towns.Open(run);
    }

    /// <summary>Takes the town's camera over.</summary>
    public static Roamer Roam(Run run, float size, bool drags = false, bool zooms = false)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var camera = run.Get<Cameras>().For(run.Scenes.RootOf("Meta")!)!;
        camera.Roams = true;
        return camera.Object.Add(new Roamer(camera, size) { Drags = drags, Zooms = zooms });
    }
}

/// <summary>Drags a camera round and round as a brisk hand does, or zooms in and out.</summary>
sealed class Roamer(Camera camera, float size) : Component
{
    const float PixelsASecond = 1500, Radius = 3, Nearest = 3.6f, Farthest = 7.7f;

    readonly Vector3 middle = camera.Object.Position;
    float turn, zoom;

    public bool Drags { get; set; }
    public bool Zooms { get; set; }

    protected override void LateFrame()
    {
        if (Zooms) size = float.Lerp(Farthest, Nearest, .5f - MathF.Cos(zoom += (float)Clock.Delta * 2.5f) / 2);
        if (Drags) turn += (float)Clock.Delta * PixelsASecond * size / 540 / Radius;
        camera.Size = size;
        camera.Object.Position = middle + Vector3.Transform(new Vector3(MathF.Sin(turn), 1 - MathF.Cos(turn), 0) * Radius, camera.Object.Rotation);
    }
}
