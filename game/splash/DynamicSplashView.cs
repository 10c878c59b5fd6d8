using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Splash;

/// <summary>The background picture of the splash, with the characters that stand in it.</summary>
sealed class DynamicSplashView(params Placed[] people) : View
{
    const double SlideSeconds = .7;

    Scenery scenery = null!;
    Component foreground = null!;

    /// <summary>The name of the picture. Set it before the view is shown for the first time.</summary>
    public string Scene { get; set; } = "splash";

    protected override Component Build()
    {
        scenery = Part("scenery", new Scenery($"{Scene}#rest", people)).Cover();
        foreground = Icon($"{Scene}#front").Cover();
        return Layers(scenery, foreground).Fill();
    }

    /// <summary>
    /// Moves the background up and the plants in the foreground down, out of the screen. The characters stay where they are.
    /// </summary>
    public Tween SlideAway()
    {
        var picture = scenery.Painted;
        picture.MoveTo(picture.Position + new Vector3(0, picture.Find<Sprite>()!.Picture!.Height, 0), SlideSeconds).With(Ease.InOutCubic)
            .OnEnd(() => picture.Active = false);
        return foreground.Slide(new(0, this.Layout().Size.Y), SlideSeconds).With(Ease.InOutCubic)
            .OnEnd(() => foreground.Object.Active = false);
    }
}
