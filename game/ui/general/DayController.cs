using SkiaSharp;

namespace Wemble.Ui;

/// <summary>Covers the map with black and a caption: a new day of the story, or a scene that was skipped.</summary>
public sealed class DayController : Component
{
    const float TextSize = 84;

    Shade background = null!;
    Label text = null!;
    Routine? running;
    Action? owed;

    /// <summary>On a canvas of its own, in front of the map and behind the dialogs.</summary>
    public static DayController InFrontOf(Camera camera) => new SceneObject("day", Canvas.InFrontOf(camera, layer: 2000).Object).Add(new DayController());

    protected override void Created()
    {
        background = Object.Add(new Shade { Colour = SKColors.Black });
        text = new SceneObject("text", Object).Add(new Label { Size = TextSize, Colour = SKColors.White, Width = 1500 });
        Show(false);
    }

    /// <summary>Anything of the black is there.</summary>
    public bool IsShown => background.On;

    void Show(bool visible) => background.On = text.On = visible;

    /// <summary>At once; it stays until it is hidden.</summary>
    public void Show(string words) => Replace(Appear(words, seconds: 0), null);
    public void ShowWithAnimation(string words) => Replace(Appear(words, seconds: .2), null);
    public void HideAnimation(double seconds) => Replace(Vanish(seconds), null);

    IEnumerator<Wait> Appear(string words, double seconds)
    {
        text.Text = words;
        Cover();
        if (seconds > 0) yield return Wait.For(Object.Value(0, 1, seconds, alpha => background.Alpha = (float)alpha));
    }

    IEnumerator<Wait> Vanish(double seconds)
    {
        yield return Wait.For(Object.Value(background.Alpha, 0, seconds, alpha => background.Alpha = text.Alpha = (float)alpha));
        Show(false);
    }

    /// <summary>One caption at a time. Who waited for the one before is told, or they would wait for ever.</summary>
    void Replace(IEnumerator<Wait> steps, Action? finished)
    {
        running?.Stop();
        Object.StopMotion();
        var before = owed;
        owed = finished;
        running = Begin(steps);
        before?.Invoke();
    }

    void TellFinished()
    {
        var finished = owed;
        owed = null;
        finished?.Invoke();
    }

    /// <param name="time">How long the caption rests; 0: one second.</param>
    /// <param name="disableFadeOut">The caption stays after <paramref name="finished"/>.</param>
    public void ShowWithConfig(string words, float time, float delay, bool fadeIn, bool disableFadeOut, Action? finished)
    {
        if (delay > 0) Begin(ShowLater());
        else Replace(ShowCaption(words, time, fadeIn, disableFadeOut), finished);

        IEnumerator<Wait> ShowLater()
        {
            yield return Wait.Seconds(delay);
            ShowWithConfig(words, time, delay: 0, fadeIn, disableFadeOut, finished);
        }
    }

    IEnumerator<Wait> ShowCaption(string words, float time, bool fadeIn, bool disableFadeOut)
    {
        text.Text = words;
        if (fadeIn)
        {
            yield return Wait.For(FadeIn());
            yield return Wait.Seconds(time > 0 ? time / 2 : 1);
        }
        Cover();
        yield return Wait.Seconds(time <= 0 ? 1 : fadeIn ? time / 2 : time);
        if (!disableFadeOut) yield return Wait.For(FadeOut());
        TellFinished();
    }

    /// <summary>Ends a caption that runs or has stayed.</summary>
    public void FadeAway()
    {
        if (IsShown) Replace(FadeOut(), finished: null);
    }

    /// <summary>What was skipped is done behind the black, in <paramref name="finished"/>.</summary>
    public void ShowForSkip(Action? finished) => Replace(CoverSkipped(), finished);

    IEnumerator<Wait> CoverSkipped()
    {
        text.Text = "";
        yield return Wait.For(FadeIn());
        Cover();
        TellFinished();
        yield return Wait.Seconds(.5);
        yield return Wait.For(FadeOut());
    }

    void Cover()
    {
        Show(true);
        background.Alpha = text.Alpha = 1;
    }

    /// <summary>From the black that is there already.</summary>
    IEnumerator<Wait> FadeIn()
    {
        if (!IsShown) background.Alpha = 0;
        text.Alpha = 0;
        Show(true);
        Fade(background, 1, 1);
        yield return Wait.Seconds(.2);
        Fade(text, 1, .5);
        yield return Wait.Seconds(1);
    }

    IEnumerator<Wait> FadeOut()
    {
        Fade(text, 0, .5);
        yield return Wait.Seconds(.2);
        Fade(background, 0, 1);
        yield return Wait.Seconds(1);
        Show(false);
    }

    void Fade(Drawable what, float to, double seconds) => Object.Value(() => what.Alpha, v => what.Alpha = (float)v, to, seconds);
}
