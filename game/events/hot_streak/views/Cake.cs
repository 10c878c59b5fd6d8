using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>The streak's meter: a layer for each win, and the outlines of those to come.</summary>
static class Cake
{
    const int AllLayers = 3;
    const float DrawnHeight = 480, Drop = 120;
    const double DropAfter = .5, DropSeconds = .25, TipAfter = .9, TipSeconds = .55;

    public static Component Make(float height, int layers) => Make(height, layers, (_, _) => { });

    /// <summary>The top layer is new: it drops into its outline.</summary>
    public static Component Growing(float height, int layers) => Make(height, layers, (layer, number) =>
    {
        if (number == layers) DropIn(layer, height / DrawnHeight);
    });

    /// <summary>Its layers tip off, the top one first.</summary>
    public static Component Tipping(float height, int layers) => Make(height, layers, (layer, number) => TipOff(layer, height, fromTop: layers - number));

    static Component Make(float height, int layers, Action<Sprite, int> move)
    {
        var parts = new List<Component?> { Icon("cake-stand", height) };
        for (int number = 1; number <= AllLayers; number++)
        {
            var outline = Icon($"cake-{number}-missing", height);
            parts.Add(outline);
            if (number > layers) continue;
            var layer = Icon($"cake-{number}", height);
            parts.Add(layer);
            move(layer, number);
            outline.Object.Add(new Outline(outline, layer));
        }
        return Layers([.. parts]);
    }

    static void DropIn(Sprite layer, float scale)
    {
        (layer.Alpha, layer.Seat().Offset) = (0, new(0, -Drop * scale));
        layer.Object.Later(DropAfter, () => layer.Alpha = 1);
        layer.Slide(Vector2.Zero, DropSeconds).With(Ease.InQuad).After(DropAfter).OnEnd(() =>
        {
            PlindoAudio.Play(AudioLibrary.STAR);
            layer.Object.Parent!.Punch(new(.08f, -.1f, 0), .45);
            layer.Object.Throw("stars");
        });
    }

    static void TipOff(Sprite layer, float height, int fromTop)
    {
        double after = TipAfter + .25 * fromTop;
        float side = fromTop % 2 == 0 ? 1 : -1;
        layer.Slide(new(side * height * .4f, height * .2f), TipSeconds).With(Ease.InQuad).After(after);
        layer.Object.TurnTo(side * (Run.Current.Get<Reading>().RightToLeft ? 40 : -40), TipSeconds).With(Ease.InQuad).After(after);
        layer.Object.Value(1, 0, TipSeconds, alpha => layer.Alpha = (float)alpha).With(Ease.InQuart).After(after);
    }

    /// <summary>Seen as far as its layer is not.</summary>
    sealed class Outline(Sprite outline, Sprite layer) : Component
    {
        protected override void LateFrame() => outline.Alpha = 1 - layer.Alpha;
    }
}
