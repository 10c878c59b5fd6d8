using System.Numerics;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>The moments that drawing is measured and proved by.</summary>
static class Sights
{
    public const int PinwheelLevel = 39;

    public static SceneLoad OpenLevel(Run run, int level)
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
    public static SceneLoad OpenTown(Run run)
    {
        Meta.StoryRehearsal.StartAt(Meta.StoryRehearsal.TheEnd);
        var load = Towns.Open(run);
        Towns.Restore(look: 1);
        foreach (var (key, _) in Map.MapScenery.Current.Looks.Where(look => look.Value.IsPerson))
            Map.MapServices.Current.Visibility.SetVisibleState(key.Split('/')[0], true);
        return load;
    }

    /// <summary>Takes the town's camera over.</summary>
    public static Roamer Roam(Run run, float size, bool drags = false, bool zooms = false)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var camera = Meta.MetaContainer.MapCameraController!;
        return camera.Object.Add(new Roamer(camera, size) { Drags = drags, Zooms = zooms });
    }
}

/// <summary>Drags the town from corner to corner as a brisk hand does, or zooms in and out.</summary>
sealed class Roamer(Meta.MapCameraController camera, float size) : Component
{
    const float PixelsASecond = 1500;

    Vector2 corner = new(1);
    float zoom;

    public bool Drags { get; set; }
    public bool Zooms { get; set; }

    protected override void Frame()
    {
        if (Zooms)
            size = float.Lerp(Meta.MapCameraController.FarthestSize, Meta.MapCameraController.NearestSize, .5f - MathF.Cos(zoom += (float)Clock.Delta * 2.5f) / 2);
        camera.SetSize(size, 0);
        if (!Drags) return;
        var way = Vector2.Normalize(corner * new Vector2(2, 1)) * (float)Clock.Delta * PixelsASecond * size / 540;
        var from = camera.Object.Position;
        camera.SetPosition(from + Map.MapSpace.Right * way.X + Map.MapSpace.Up * way.Y, 0);
        // It turns where the painted ground ends.
        var missed = Vector2.Abs(Map.MapSpace.Flat(camera.Object.Position - from) - way);
        corner *= new Vector2(missed.X > .001f ? -1 : 1, missed.Y > .001f ? -1 : 1);
    }
}
