using System.Numerics;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>The scene behind the splash, with those who stand in it.</summary>
sealed class DynamicSplashView(params Placed[] people) : View
{
    const double SlideSeconds = .7;

    Scenery scenery = null!;
    Component front = null!;

    /// <summary>Set it before it is first seen.</summary>
    public string Scene { get; set; } = "splash";

    protected override Component Build() =>
        Layers((scenery = Part("scenery", new Scenery($"{Scene}#rest", people))).Cover(), front = Icon($"{Scene}#front").Cover()).Fill();

    /// <summary>The picture lifts like a curtain, and what grows in front of it sinks away; the people stay where they are.</summary>
    public void AnimateSplash()
    {
        var picture = scenery.Painted;
        picture.MoveTo(picture.Position + new Vector3(0, picture.Find<Sprite>()!.Picture!.Height, 0), SlideSeconds).With(Ease.InOutCubic).OnEnd(() => picture.Active = false);
        front.Slide(new(0, this.Seat().Size.Y), SlideSeconds).With(Ease.InOutCubic).OnEnd(() => front.Object.Active = false);
    }
}
