using Wemble.Board;

namespace Wemble.Level;

/// <summary>The scene that a level is played in: garden, camera, board, and the level's life. Panels hang themselves in by <see cref="Built"/>.</summary>
public sealed class LevelScene
{
    public const string Path = "Plindo/Scenes/Game";

    /// <summary>What stands around the board: each folder that has something there adds it when it is set up.</summary>
    public event Action<LevelParts> Built = _ => { };

    internal void Build(SceneObject root)
    {
        var data = LevelModelConvertor.ConvertLevelModel(CoreContainer.GameLevelController.ChooseLevel());
        ServerSettings.Apply(data);
        root.Add(new Block { HasDepth = true });
        var camera = new SceneObject("camera", root) { Position = new(0, 0, -10) };
        var lens = camera.Add(new Camera());
        new SceneObject("garden", root).Add(new LevelBackground(lens, data.LevelNumber));
        var level = root.Add(new LevelManager(data));
        var grid = new SceneObject("board", root).Add(new Grid(level));
        camera.Add(new LevelCamera(lens, grid, data));
        var bonus = grid.Object.Add(new BonusTime(grid));
        var start = root.Add(new LevelStart(level));
        bonus.Finished += start.TakeBoardAway;
        var parts = new LevelParts(root, lens, level, grid, start, bonus);
        foreach (var join in Delegate.EnumerateInvocationList(Built)) Sockets.Try(() => join(parts));
    }
}

/// <summary>What a level scene is made of, for those who add to it while it is built.</summary>
public sealed record LevelParts(SceneObject Root, Camera Camera, LevelManager Level, Grid Grid, LevelStart Start, BonusTime Bonus)
{
    public LevelStakes Stakes => Level.Stakes;
    public LevelCollectors Collectors => Root.Find<LevelCollectors>()!;

    /// <summary>Null until the panels around the board are built.</summary>
    public TutorialManager? Lesson { get; set; }
}
