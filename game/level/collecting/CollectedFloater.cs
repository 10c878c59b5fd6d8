using System.Numerics;
using Wemble.Board;

namespace Wemble.Level;

/// <summary>Shows how many items were collected: a picture and a number that rise from the board and fade.</summary>
static class CollectedFloater
{
    /// <summary>The time until the picture begins to fade, in seconds.</summary>
    public const double FadesAfter = .8;
    const double RiseSeconds = 1;
    const float PicturePixels = 84;

    static readonly Vector3 rise = new(0, .7f, 0);

    /// <summary>Lets the picture of the collected items and their number rise from this place on the board.</summary>
    /// <returns>The world position where the picture stops.</returns>
    public static Vector3 Show(Grid grid, Vector3 place, Picture? picture, int amount)
    {
        place.Y = MathF.Min(place.Y, grid.RowCount - .2f);  // so that it stays in view when it starts in the top row
        var floater = new SceneObject("collected", grid.BoardRoot) { Position = place };

        // The block draws the picture and the number over the panels, and lets them fade.
        var fade = floater.Add(new Block { Layer = BoardVisuals.OverPanelsLayer, Order = 1300, Alpha = 0 });
        floater.Add(new Sprite { Picture = picture, Size = new(PicturePixels) });
        new SceneObject("amount", floater) { Position = new(.58f, 0, 0) }
            .Add(new Label
            {
                Text = Ui.Kit.Digits(amount), Size = 76, Colour = Ui.Theme.White, OutlineColour = Ui.Theme.Ink, OutlineWidth = 8,
            });
        floater.MoveTo(place + rise, RiseSeconds);
        floater.Sequence()
            .Then(floater.Animate(0, 1, .1, alpha => fade.Alpha = (float)alpha))
            .At(FadesAfter, floater.Animate(1, 0, RiseSeconds - FadesAfter, alpha => fade.Alpha = (float)alpha))
            .Then(floater.Destroy);
        return grid.BoardRoot.ToWorld(place + rise);
    }
}
