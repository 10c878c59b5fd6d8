using System.Numerics;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Meta;

/// <summary>Floats above a place of the town and names its job: what the next star will do there, or what the last one did.</summary>
/// <param name="tip">Where it points: on the canvas, from its middle, y up.</param>
sealed class PlaceSign(TownPlace place, Func<Vector3> tip, Action tapped) : View
{
    public enum Says { Next, HowToWin, Done, Nothing }

    const float AboveTip = 86, Bob = 6;
    const double PopSeconds = .35, GoSeconds = .15, BobSeconds = 2.4, ReadSeconds = 5;

    Says says;
    Component? sign;
    bool isShown;
    double secondsRead;

    public void Say(Says what)
    {
        if (what == says) return;
        (says, secondsRead) = (what, 0);
        Rebuild();
        if (isShown) sign?.Object.Punch(new(.14f, .14f, 0), PopSeconds, swings: 2);
    }

    public void Show(bool shown)
    {
        if (shown == isShown || sign == null) return;
        isShown = shown;
        sign.Object.StopMotion();
        sign.Object.ScaleTo(shown ? 1 : 0, shown ? PopSeconds : GoSeconds).With(shown ? Ease.OutBack : Ease.InQuad);
    }

    public void Leave()
    {
        Show(false);
        Object.Later(GoSeconds, Close);
    }

    protected override Component Build()
    {
        var mark = Icon(says == Says.Done ? "icon-check" : "star", 68);
        var words = says == Says.Nothing ? null : Column(-6, Text(Heading()).Sized(26).Coloured(Theme.SoftInk).To(Side.Start), Text(place.Job).Sized(34).To(Side.Start));
        sign = Row(14, mark, words)
            .Pad(24, 16, words == null ? 24 : 34, 28).On(Run.Get<Pictures>().Of("speech-bubble"))
            .Holding(Icon("speech-tail-down").At(.5f, 1, 0, 24)).Tap(tapped).Named("next-place").At(.5f, .5f);
        if (!isShown) sign.Object.Scale = default;
        Follow();
        return Layers(sign).Fill();
    }

    string Heading() => says switch
    {
        Says.Done => LocalizationTerms.Meta.Town.Done,
        Says.HowToWin => LocalizationTerms.Meta.Town.WinForAStar,
        _ => LocalizationTerms.Meta.Town.NextStar,
    };

    /// <summary>Once read it folds up: it would cover what the last star has made.</summary>
    protected override void Frame()
    {
        if (isShown && says == Says.Next && (secondsRead += Clock.Delta) > ReadSeconds) Say(Says.Nothing);
    }

    protected override void LateFrame() => Follow();

    void Follow()
    {
        var at = tip();
        float bob = Bob * (float)Math.Sin(Clock.Time / BobSeconds * Math.Tau);
        sign?.Seat().Offset = new(Run.Get<Reading>().RightToLeft ? -at.X : at.X, -at.Y - AboveTip + bob);
    }
}
