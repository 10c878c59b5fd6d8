using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Events;

/// <summary>The cake that shows the hot streak: one layer for each win in a row. Missing layers are shown as outlines.</summary>
static class Cake
{
    const int MaxLayers = 3;

    /// <summary>How far a new layer drops if the cake is as high as its pictures.</summary>
    const float DropHeight = 120, PictureHeight = 480;
    const double DropDelay = .5, DropSeconds = .25, FallDelay = .9, SecondsBetweenFalls = .25, FallSeconds = .55;

    public static Component Make(float height, int layerCount) => Make(height, layerCount, animateLayer: (_, _) => { });

    /// <summary>A cake on which the top layer is new. The layer drops from above into its outline.</summary>
    public static Component MakeGrowing(float height, int layerCount) => Make(height, layerCount, (layer, number) =>
    {
        if (number == layerCount) DropIn(layer, scale: height / PictureHeight);
    });

    /// <summary>A cake whose layers fall off to the left and right, the top one first. Shown when the player loses the streak.</summary>
    public static Component MakeFallingApart(float height, int layerCount) =>
        Make(height, layerCount, (layer, number) => FallOff(layer, height, layersAbove: layerCount - number));

    /// <param name="animateLayer">Called for each layer with its number. The lowest layer is number 1.</param>
    static Component Make(float height, int layerCount, Action<Sprite, int> animateLayer)
    {
        var parts = new List<Component?> { Icon("cake-stand", height) };
        for (int number = 1; number <= MaxLayers; number++)
        {
            var outline = Icon($"cake-{number}-missing", height);
            parts.Add(outline);
            if (number > layerCount) continue;
            var layer = Icon($"cake-{number}", height);
            parts.Add(layer);
            animateLayer(layer, number);
            outline.Object.Add(new OutlineFader(outline, layer));
        }
        return Layers([.. parts]);
    }

    static void DropIn(Sprite layer, float scale)
    {
        layer.Alpha = 0;
        layer.Layout().Offset = new(0, -DropHeight * scale);
        layer.Object.Later(DropDelay, () => layer.Alpha = 1);
        layer.Slide(Vector2.Zero, DropSeconds).With(Ease.InQuad).After(DropDelay).OnEnd(() =>
        {
            PlindoAudio.Play(AudioLibrary.STAR);
            layer.Object.Parent!.Punch(new(.08f, -.1f, 0), .45);
            layer.Object.StartBurst("stars");
        });
    }

    static void FallOff(Sprite layer, float cakeHeight, int layersAbove)
    {
        double delay = FallDelay + SecondsBetweenFalls * layersAbove;
        float side = layersAbove % 2 == 0 ? 1 : -1;  // the layers fall to the left and to the right in turn
        var landingOffset = new Vector2(side * cakeHeight * .4f, cakeHeight * .2f);  // a positive y is further down

        // The layer turns to the side to which it falls. In Persian, slides are mirrored but turns aren't.
        bool isSlideMirrored = Run.Current.Get<Reading>().RightToLeft;
        bool fallsToTheRight = isSlideMirrored ? side < 0 : side > 0;
        float angle = fallsToTheRight ? -40 : 40;  // a negative angle turns the layer clockwise
        layer.Slide(landingOffset, FallSeconds).With(Ease.InQuad).After(delay);
        layer.Object.TurnTo(angle, FallSeconds).With(Ease.InQuad).After(delay);
        layer.Object.Animate(1, 0, FallSeconds, alpha => layer.Alpha = (float)alpha).With(Ease.InQuart).After(delay);
    }

    /// <summary>Shows the outline of a layer while the layer itself is transparent.</summary>
    sealed class OutlineFader(Sprite outline, Sprite layer) : Component
    {
        protected override void LateFrame() => outline.Alpha = 1 - layer.Alpha;
    }
}
