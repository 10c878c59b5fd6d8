using SkiaSharp;

namespace Wemble.Ui;

/// <summary>
/// Covers the map with a black screen: with a caption when a new day of the story begins, and without one when the map opens or the player
/// skips a scene.
/// </summary>
public sealed class DayController : Component
{
    const float TextSize = 84;

    Shade background = null!;
    Label caption = null!;
    Routine? animation;

    /// <summary>The callback of the running animation. Null when it has been called, or if there is none.</summary>
    Action? pendingCallback;

    /// <summary>Makes a controller on its own canvas, in front of the map and behind the dialogs.</summary>
    public static DayController InFrontOf(Camera camera) =>
        new SceneObject("day", Canvas.InFrontOf(camera, layer: 2000).Object).Add(new DayController());

    protected override void Created()
    {
        background = Object.Add(new Shade { Colour = SKColors.Black });
        caption = new SceneObject("text", Object).Add(new Label { Size = TextSize, Colour = SKColors.White, Width = 1500 });
        SetVisible(false);
    }

    /// <summary>True as soon as the black screen begins to appear, until it has gone completely.</summary>
    public bool IsShown => background.On;

    /// <summary>Shows a caption at once. It stays until it is hidden.</summary>
    public void Show(string words) => StartAnimation(Appear(words, seconds: 0), finished: null);

    public void ShowWithAnimation(string words) => StartAnimation(Appear(words, seconds: .2), finished: null);

    /// <summary>Fades out the black screen together with its caption.</summary>
    public void HideAnimation(double seconds) => StartAnimation(Disappear(seconds), finished: null);

    IEnumerator<Wait> Appear(string words, double seconds)
    {
        caption.Text = words;
        ShowFully();
        if (seconds > 0) yield return Wait.For(Object.Animate(0, 1, seconds, alpha => background.Alpha = (float)alpha));
    }

    IEnumerator<Wait> Disappear(double seconds)
    {
        yield return Wait.For(Object.Animate(background.Alpha, 0, seconds, alpha =>
        {
            caption.Alpha = (float)alpha;
            background.Alpha = (float)alpha;
        }));
        SetVisible(false);
    }

    /// <param name="time">How many seconds the caption stays. 0: one second, or two after a fade-in.</param>
    /// <param name="disableFadeOut">If true, the caption stays after <paramref name="finished"/> was called.</param>
    public void ShowWithConfig(string words, float time, float delay, bool fadeIn, bool disableFadeOut, Action? finished)
    {
        if (delay > 0) Begin(ShowLater());
        else StartAnimation(ShowCaption(words, time, fadeIn, disableFadeOut), finished);

        IEnumerator<Wait> ShowLater()
        {
            yield return Wait.Seconds(delay);
            ShowWithConfig(words, time, delay: 0, fadeIn, disableFadeOut, finished);
        }
    }

    IEnumerator<Wait> ShowCaption(string words, float time, bool fadeIn, bool disableFadeOut)
    {
        caption.Text = words;
        double defaultSeconds = fadeIn ? 2 : 1;
        double seconds = time <= 0 ? defaultSeconds : time;
        if (fadeIn) yield return Wait.For(FadeIn());
        else ShowFully();
        yield return Wait.Seconds(seconds);
        if (!disableFadeOut) yield return Wait.For(FadeOut());
        CallFinished();
    }

    /// <summary>Covers the map with a black screen at once, and then fades it out.</summary>
    /// <param name="blackSeconds">How long the screen stays fully black.</param>
    public void FadeOutFromBlack(float blackSeconds, Action finished) =>
        ShowWithConfig("", blackSeconds, delay: 0, fadeIn: false, disableFadeOut: false, finished);

    /// <summary>Fades out the caption and then the black screen, if they are shown.</summary>
    public void FadeAway()
    {
        if (IsShown) StartAnimation(FadeOut(), finished: null);
    }

    /// <summary>Shows a black screen without a caption for a short time, when the player skips a scene.</summary>
    /// <param name="finished">Called when the screen is fully black. It brings the map to the state after the scene.</param>
    public void ShowForSkip(Action? finished) => StartAnimation(CoverSkippedScene(), finished);

    IEnumerator<Wait> CoverSkippedScene()
    {
        caption.Text = "";
        yield return Wait.For(FadeIn());
        CallFinished();  // changes the map while the player can't see it
        yield return Wait.Seconds(.5);
        yield return Wait.For(FadeOut());
    }

    /// <summary>
    /// Starts an animation and stops the running one. The callback of the stopped one is called now, because it would never be called
    /// otherwise.
    /// </summary>
    void StartAnimation(IEnumerator<Wait> steps, Action? finished)
    {
        animation?.Stop();
        Object.StopMotion();
        var stoppedCallback = pendingCallback;
        pendingCallback = finished;
        animation = Begin(steps);
        stoppedCallback?.Invoke();  // last, because the callback may start another animation
    }

    void CallFinished()
    {
        var finished = pendingCallback;
        pendingCallback = null;
        finished?.Invoke();
    }

    void SetVisible(bool visible)
    {
        background.On = visible;
        caption.On = visible;
    }

    void ShowFully()
    {
        SetVisible(true);
        background.Alpha = 1;
        caption.Alpha = 1;
    }

    /// <summary>Fades in the black screen, then the caption. If the screen is already partly black, it goes on from there.</summary>
    IEnumerator<Wait> FadeIn()
    {
        if (!IsShown) background.Alpha = 0;
        caption.Alpha = 0;
        SetVisible(true);
        FadeTo(background, alpha: 1, seconds: 1);
        yield return Wait.Seconds(.2);
        FadeTo(caption, alpha: 1, seconds: .5);
        yield return Wait.Seconds(1);  // until both are fully visible
    }

    IEnumerator<Wait> FadeOut()
    {
        FadeTo(caption, alpha: 0, seconds: .5);
        yield return Wait.Seconds(.2);
        FadeTo(background, alpha: 0, seconds: 1);
        yield return Wait.Seconds(1);
        SetVisible(false);
    }

    void FadeTo(Drawable part, float alpha, double seconds) =>
        Object.Animate(read: () => part.Alpha, write: v => part.Alpha = (float)v, alpha, seconds);
}
