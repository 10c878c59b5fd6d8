using System.Collections.Immutable;

namespace Wemble.Level;

/// <summary>The garden behind the board. Each level shows another time of the day.</summary>
public sealed class LevelBackground(Camera camera, int levelNumber) : Component
{
    const int BehindAll = -10_000, PixelsPerUnit = 128;
    static readonly ImmutableArray<string> pictures = ["level-morning", "level-noon", "level-evening"];

    Sprite sprite = null!;

    protected override void Created()
    {
        string usualPicture = pictures[Math.Abs(levelNumber % pictures.Length)];
        string picture = CoreBackgroundConfig.Current.ShuffleCoreBackground(usualPicture, Run.VisualRandom);
        sprite = Object.Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Order = BehindAll, Pivot = new(.5f, .5f) });
    }

    /// <summary>Stretches the picture over the whole view, also when the window or the camera changes.</summary>
    protected override void LateFrame()
    {
        var cameraPosition = camera.Object.Position;
        Object.Position = new(cameraPosition.X, cameraPosition.Y, 0);
        sprite.Size = camera.ViewSize * PixelsPerUnit;
    }
}
