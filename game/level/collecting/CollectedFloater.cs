using System.Numerics;
using Wemble.Board;
using Wemble.Host;

namespace Wemble.Level;

/// <summary>A picture and a number that rise from the board: so much was collected.</summary>
static class CollectedFloater
{
    const double RiseSeconds = 1;

    public static void Show(Grid grid, Vector3 place, Picture? picture, int amount)
    {
        var floater = new SceneObject("collected", grid.Items) { Position = place };
        var fade = floater.Add(new Block { Order = 1300, Fade = 0 });
        new SceneObject("icon", floater) { Position = new(-.3f, 0, 0), Scale = new(.55f, .55f, 1) }.Add(new Sprite { Picture = picture });
        new SceneObject("amount", floater) { Position = new(.3f, 0, 0) }
            .Add(new Label { Text = $"{amount}", Size = 64, Colour = Ui.Theme.White, Edge = Ui.Theme.Ink, EdgeWidth = 6 });
        floater.MoveTo(place + new Vector3(0, .7f, 0), RiseSeconds);
        floater.Sequence()
            .Then(floater.Value(0, 1, .1, alpha => fade.Fade = (float)alpha))
            .At(.8, floater.Value(1, 0, .2, alpha => fade.Fade = (float)alpha))
            .Then(floater.Destroy);
    }
}
