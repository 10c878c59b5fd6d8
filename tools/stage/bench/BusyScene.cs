using System.Numerics;

namespace Wemble.Stage;

/// <summary>
/// A scene for measuring how fast the game draws. It shows as much as a busy level: a full board, three hundred flying tiles and twenty
/// texts.
/// </summary>
static class BusyScene
{
    const int Columns = 13, Rows = 9, FlyingTileCount = 300, TextCount = 20, PixelsPerUnit = 128;
    static readonly string[] colours = ["yellow", "red", "blue", "green", "purple", "orange"];

    /// <summary>Fills the scene with the tiles and texts whose drawing is measured.</summary>
    public static void Build(SceneObject scene)
    {
        var run = scene.Run;
        var pictures = run.Get<Pictures>();
        var camera = new SceneObject("camera", scene) { Position = new(0, 0, -10) }.Add(new Camera { Size = 5.4f });
        var background = new Sprite(pictures.Of("level-noon")) { Layer = -1, Size = camera.ViewSize * PixelsPerUnit };
        new SceneObject("background", scene).Add(background);
        for (int i = 0; i < Columns * Rows; i++)
        {
            var cell = new SceneObject("tile", scene) { Position = new(i % Columns - Columns / 2, i / Columns - Rows / 2, 0) };
            cell.Add(new Sprite(pictures.Of($"tile-{colours[run.GameRandom.Next(colours.Length)]}")));
        }
        for (int i = 0; i < FlyingTileCount; i++) AddFlyingTile(scene, pictures.Of($"tile-{colours[i % colours.Length]}"));

        var canvas = Canvas.InFrontOf(camera);
        for (int i = 0; i < TextCount; i++)
        {
            // The texts stand in two columns, at the left and at the right of the board.
            var position = new Vector3(i % 2 * 1500 - 750, i / 2 * 90 - 420, 0);
            var text = new SceneObject("text", canvas.Object) { Position = position };
            text.Add(new Label { Text = $"مرحلهٔ {i}", Size = 44, OutlineColour = new(0xFF0B6974), OutlineWidth = 4, ShadowOffset = 4 });
        }
    }

    /// <summary>Adds a tile that turns and flies to and fro between two random places.</summary>
    static void AddFlyingTile(SceneObject scene, Picture picture)
    {
        var random = scene.Run.GameRandom;
        Vector3 ChooseRandomPlace() => new(random.NextSingle() * 18 - 9, random.NextSingle() * 10 - 5, 0);  // anywhere in the camera's view
        var tile = new SceneObject("flying", scene) { Position = ChooseRandomPlace(), Scale = new(.35f, .35f, 1) };
        tile.Add(new Sprite(picture) { Order = 5 });
        tile.MoveTo(ChooseRandomPlace(), seconds: 2).Loop(-1, yoyo: true);
        tile.TurnTo(360, seconds: 3).Loop(-1);
    }
}
