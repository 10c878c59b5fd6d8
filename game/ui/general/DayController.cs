using SkiaSharp;
using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Covers the map with black and a caption: a new day of the story, or a scene that was skipped.</summary>
public sealed class DayController : Component
{
    const float TextSize = 84;

    Shade background = null!;
    Label text = null!;

    /// <summary>On a canvas of its own, in front of the map and behind the dialogs.</summary>
    public static DayController InFrontOf(Camera camera) => new SceneObject("day", Canvas.InFrontOf(camera, layer: 2000).Object).Add(new DayController());

    protected override void Created()
    {
        background = Object.Add(new Shade { Colour = SKColors.Black });
        text = new SceneObject("text", Object).Add(new Label { Size = TextSize, Colour = SKColors.White, Width = 1500 });
        Show(false);
    }

    void Show(bool visible) => background.On = text.On = visible;

    /// <param name="time">How long the caption rests; 0: one second.</param>
    /// <param name="disableFadeOut">The caption stays after <paramref name="finished"/>.</param>
    public void ShowWithConfig(string words, float time, float delay, bool fadeIn, bool disableFadeOut, Action? finished) =>
        Begin(ShowCaption(words, time, delay, fadeIn, disableFadeOut, finished));

    IEnumerator<Wait> ShowCaption(string words, float time, float delay, bool fadeIn, bool disableFadeOut, Action? finished)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        Show(true);
        text.Text = words;
        if (fadeIn)
        {
            yield return Wait.For(FadeIn());
            yield return Wait.Seconds(time > 0 ? time / 2 : 1);
        }
        Cover();
        yield return Wait.Seconds(time <= 0 ? 1 : fadeIn ? time / 2 : time);
        if (disableFadeOut)
        {
            finished?.Invoke();
            yield break;
        }
        yield return Wait.For(FadeOut());
        finished?.Invoke();
        Show(false);
    }

    /// <summary>What was skipped is done behind the black, in <paramref name="finished"/>.</summary>
    public void ShowForSkip(Action? finished) => Begin(CoverSkipped(finished));

    IEnumerator<Wait> CoverSkipped(Action? finished)
    {
        Show(true);
        text.Text = "";
        yield return Wait.For(FadeIn());
        Cover();
        finished?.Invoke();
        yield return Wait.Seconds(.5);
        yield return Wait.For(FadeOut());
        Show(false);
    }

    void Cover() => background.Alpha = text.Alpha = 1;

    IEnumerator<Wait> FadeIn()
    {
        background.Alpha = text.Alpha = 0;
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
    }

    void Fade(Seen what, float to, double seconds) => Object.Value(() => what.Alpha, v => what.Alpha = (float)v, to, seconds);
}
