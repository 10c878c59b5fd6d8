namespace Wemble.Ui;

/// <summary>Shows the pictures of the intro one after another, and then opens the map. The player may skip the intro.</summary>
public sealed class CinematicManager(Canvas canvas) : Component
{
    const double SlideSeconds = 3.5, FadeSeconds = .6, SecondsAfterLastSlide = .5;
    const string FinishedKey = "CinematicFinishedKey";  // SAVE: set to 1 when the player has seen or skipped the intro

    const string MapPath = "Plindo/Scenes/Meta";

    /// <summary>The layer in front of the map's <see cref="DayController"/>.</summary>
    const int LayerInFrontOfMap = 2400;
    const double MaxSecondsToWaitForMap = 6;

    Routine slideShow = null!;
    SkipButton? skipButton;
    bool isOver;

    protected override void Started()
    {
        MainContainer.LoadingCanvas.HideItemWithAnimation();
        slideShow = Begin(ShowSlides());
    }

    IEnumerator<Wait> ShowSlides()
    {
        yield return Wait.Frame;
        skipButton = Canvas.InFrontOf(canvas.Camera, layer: canvas.Layer + 1).Open(new SkipButton(Skip));
        CinematicSlide? previous = null;
        foreach (var slide in CinematicSlide.All())
        {
            // The new picture fades in over the previous one, which is then removed. The first one is there at once.
            slide.FadeInSeconds = previous == null ? 0 : FadeSeconds;
            canvas.Open(slide);
            previous?.FadeOutSentence(FadeSeconds);
            yield return Wait.Seconds(FadeSeconds);
            previous?.Close();
            previous = slide;
            yield return Wait.Seconds(SlideSeconds - FadeSeconds);
        }
        yield return Wait.Seconds(SecondsAfterLastSlide);
        Skip();  // opens the map
    }

    /// <summary>Ends the intro and opens the map. Also called after the last picture.</summary>
    public void Skip()
    {
        if (isOver) return;
        isOver = true;
        var prefs = Run.Get<Prefs>();
        prefs.Set(FinishedKey, 1);
        prefs.Save();
        Begin(OpenMap());
    }

    /// <summary>Opens the map behind the last picture of the intro, and then fades out the picture.</summary>
    IEnumerator<Wait> OpenMap()
    {
        slideShow.Stop();
        skipButton.OrNullIfGone()?.Close();
        canvas.Layer = LayerInFrontOfMap;
        canvas.FadesAsOne = true;
        var map = Run.Scenes.OpenOnTop(MapPath);
        yield return Wait.For(map);
        Run.Scenes.SetActive(MapPath);

        // The map begins with a black screen, the same that later announces each new day of the story. Until the black screen is shown, the
        // picture hides the unfinished map.
        var blackScreen = map.Root!.FindBelow<DayController>()!;
        double waitUntil = Clock.Time + MaxSecondsToWaitForMap;
        while (!blackScreen.IsShown && Clock.Time < waitUntil) yield return Wait.Frame;

        yield return Wait.For(FadeOutLastPicture());
        Run.Scenes.Close(CinematicScene.Path);
    }

    Tween FadeOutLastPicture() =>
        Object.Animate(read: () => canvas.Alpha, write: alpha => canvas.Alpha = (float)alpha, target: 0, FadeSeconds);

    sealed class SkipButton(Action skip) : View
    {
        protected override Component Build() => Kit.SkipButton(skip).At(1, 0, -Theme.Margin, Theme.Margin);
    }
}
