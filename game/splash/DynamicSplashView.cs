using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>The scene behind the splash, with the people of the garden in it.</summary>
sealed class DynamicSplashView(Placed[] people) : View
{
    const double SlideSeconds = .7;

    /// <summary>Set it before it is first seen.</summary>
    public string Scene { get; set; } = "splash";

    protected override Component Build() => Layers(Part("scenery", new Scenery($"{Scene}#rest", people)).Cover(), Icon($"{Scene}#front").Cover()).Fill();

    /// <summary>Lifts like a curtain. On a wide window the picture is higher than its part.</summary>
    public Tween AnimateSplash()
    {
        var size = this.Seat().Size;
        float covered = Math.Max(size.Y, size.X * Theme.ScreenHeight / Theme.ScreenWidth);
        return this.Slide(new(0, -(size.Y + covered) / 2), SlideSeconds).With(Ease.InOutCubic).OnEnd(() => Object.Active = false);
    }
}
