using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Builds the scene in which a level is played: garden, camera and board. Everything else is added through <see cref="Built"/>.
/// </summary>
public sealed class LevelScene
{
    public const string Path = "Plindo/Scenes/Game";

    /// <summary>Raised for each new level scene. Other rooms and features add their panels and plugs to the scene then.</summary>
    public event Action<LevelParts> Built = _ => { };

    internal void Build(SceneObject root)
    {
        var data = LevelModelConvertor.ConvertLevelModel(CoreContainer.GameLevelController.ChooseLevel());
        ServerSettings.Apply(data);
        root.Add(new Block { HasDepth = true });  // objects that are nearer to the camera are drawn over the others
        var cameraObject = new SceneObject("camera", root) { Position = new(0, 0, -10) };
        var camera = cameraObject.Add(new Camera());
        new SceneObject("garden", root).Add(new LevelBackground(camera, data.LevelNumber));
        var level = root.Add(new LevelManager(data));
        var grid = new SceneObject("board", root).Add(new Grid(level));
        cameraObject.Add(new LevelCamera(camera, grid, data));
        var bonus = grid.Object.Add(new BonusTime(grid));
        var start = root.Add(new LevelStart(level));
        bonus.Finished += () => grid.Object.ScaleTo(0, .3).With(Ease.InBack);  // after a win, the board makes room for the win dialog

        var parts = new LevelParts(root, camera, level, grid, start, bonus);
        // If one feature fails to join the level, the others still do.
        foreach (var join in Delegate.EnumerateInvocationList(Built)) FeatureCallbacks.Try(() => join(parts));
    }
}

/// <summary>The main objects of a level scene, for those who add something to it.</summary>
public sealed record LevelParts(SceneObject Root, Camera Camera, LevelManager Level, Grid Grid, LevelStart Start, BonusTime Bonus)
{
    public AttemptSockets AttemptSockets => Level.AttemptSockets;
    public LevelCollectors Collectors => Root.Find<LevelCollectors>()!;

    /// <summary>Shows the level's lesson, if it has one. Null until the panels around the board are built.</summary>
    public TutorialManager? Lesson { get; set; }
}
