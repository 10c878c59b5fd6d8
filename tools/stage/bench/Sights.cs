using System.Numerics;
using Wemble.Level;

namespace Wemble.Stage;

/// <summary>Brings the game into the situations in which the benchmark measures and checks the drawing.</summary>
static class Sights
{
    public const int PinwheelLevel = 39;

    public static SceneLoad OpenLevel(Run run, int level)
    {
        CoreContainer.GameLevelController.LoadedLevelNumber = level;
        run.Get<Prefs>().Set($"core_tutorial_{level}", 1);  // no tutorial: it would refuse the tap on the pinwheels
        return run.Scenes.Open(LevelScene.Path);
    }

    /// <summary>
    /// Taps one of the two pinwheels that lie side by side in level <see cref="PinwheelLevel"/>. Together they clear the whole board.
    /// </summary>
    public static void TapPinwheels(Run run)
    {
        var grid = CoreContainer.LevelManager!.Grid;
        run.PlayUntil(() => grid.AcceptsTaps && grid.IsSettled);
        grid.UserClickOnCell(grid.GetCellAt(6, 4)!);
    }

    /// <summary>Opens the map with the whole town restored and all characters visible.</summary>
    public static SceneLoad OpenTown(Run run)
    {
        Meta.StoryRehearsal.StartAt(Meta.StoryRehearsal.TheEnd);
        var load = Towns.Open(run);
        Towns.RestoreTown(look: 1);
        foreach (var (key, _) in Map.MapScenery.Current.Looks.Where(look => look.Value.IsPerson))
        {
            string character = key.Split('/')[0];  // after the slash comes the number of the look
            Map.MapServices.Current.Visibility.SetVisibleState(character, true);
        }
        return load;
    }

    /// <summary>Closes all dialogs, and lets a <see cref="Roamer"/> control the town's camera from now on.</summary>
    public static Roamer ControlTownCamera(Run run, float cameraSize, bool movesCamera = false, bool zooms = false)
    {
        MainContainer.PopupManager.RemoveAllDialogs();
        var camera = Meta.MetaContainer.MapCameraController!;
        return camera.Object.Add(new Roamer(camera, cameraSize) { MovesCamera = movesCamera, Zooms = zooms });
    }
}

/// <summary>Moves the camera as a player would who quickly drags the town from corner to corner, or zooms in and out.</summary>
sealed class Roamer(Meta.MapCameraController camera, float cameraSize) : Component
{
    const float PixelsPerSecond = 1500;

    /// <summary>The corner to which the camera moves: each number is 1 or -1.</summary>
    Vector2 targetCorner = new(1);

    float zoomAngle;

    public bool MovesCamera { get; set; }
    public bool Zooms { get; set; }

    /// <summary>Zooms and moves the camera by itself, so that the benchmark can measure and check how the town is drawn.</summary>
    protected override void Frame()
    {
        if (Zooms)
        {
            zoomAngle += (float)Clock.Delta * 2.5f;
            float nearness = .5f - MathF.Cos(zoomAngle) / 2;  // goes from 0 to 1 and back, again and again
            cameraSize = float.Lerp(Meta.MapCameraController.FarthestSize, Meta.MapCameraController.NearestSize, nearness);
        }
        camera.SetSize(cameraSize);
        if (!MovesCamera) return;

        // The camera's size is half the height of the view. On a screen of 1080 pixels, a pixel shows cameraSize / 540 units.
        var direction = Vector2.Normalize(targetCorner * new Vector2(2, 1));  // the map is about twice as wide as it is high
        var wantedMove = direction * (float)Clock.Delta * PixelsPerSecond * cameraSize / 540;
        var start = camera.Object.Position;
        camera.SetPosition(start + Map.MapSpace.CameraRight * wantedMove.X + Map.MapSpace.CameraUp * wantedMove.Y);

        // The camera stops at the edge of the map. If that has cut its move short along X or Y, it goes the opposite way along this axis.
        var missingMove = Vector2.Abs(Map.MapSpace.ToCameraPlane(camera.Object.Position - start) - wantedMove);
        if (missingMove.X > .001f) targetCorner.X *= -1;
        if (missingMove.Y > .001f) targetCorner.Y *= -1;
    }
}
