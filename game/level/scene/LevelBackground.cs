using System.Collections.Immutable;
using System.Numerics;

namespace Wemble.Level;

/// <summary>The soft garden behind the board, at another time of the day from level to level.</summary>
public sealed class LevelBackground(Camera camera, int level) : Component
{
    const int BehindAll = -10_000, PixelsPerUnit = 128;
    static readonly ImmutableArray<string> hours = ["level-morning", "level-noon", "level-evening"];

    Sprite sprite = null!;

    protected override void Created()
    {
        string picture = CoreBackgroundConfig.Current.ShuffleCoreBackground(hours[Math.Abs(level % hours.Length)], Run.VisualRandom);
        sprite = Object.Add(new Sprite(Run.Get<Pictures>().Of(picture)) { Order = BehindAll, Pivot = new(.5f, .5f) });
    }

    /// <summary>It fills the view, however the window or the camera changes.</summary>
    protected override void LateFrame()
    {
        var place = camera.Object.Position;
        Object.Position = new(place.X, place.Y, 0);
        var view = camera.View * PixelsPerUnit;
        var picture = sprite.Picture!;
        sprite.Size = new Vector2(picture.Width, picture.Height) * Math.Max(view.X / picture.Width, view.Y / picture.Height);
    }
}
