using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Leads through the opening, picture by picture, and on to the map. The player may skip it.</summary>
public sealed class CinematicManager(Canvas canvas) : Component
{
    const double SlideSeconds = 3.5, FadeSeconds = .6, RestSeconds = .5;
    const string FinishedKey = "CinematicFinishedKey";  // SAVE: written once the opening was seen

    const string MapPath = "Plindo/Scenes/Meta";
    const int InFrontOfTheDark = 2400;
    const double LongestWaitForMap = 6;

    Routine slides = null!;
    SkipButton? skip;
    bool isOver;

    protected override void Started()
    {
        MainContainer.LoadingCanvas.HideItemWithAnimation();
        slides = Begin(Play());
    }

    IEnumerator<Wait> Play()
    {
        yield return Wait.Frame;
        skip = Canvas.InFrontOf(canvas.Camera, layer: canvas.Layer + 1).Open(new SkipButton(Skip));
        CinematicSlide? before = null;
        foreach (var slide in CinematicSlide.All())
        {
            canvas.Open(slide);
            before?.Hush(FadeSeconds);
            slide.FadesIn = before == null ? 0 : FadeSeconds;
            yield return Wait.Seconds(FadeSeconds);
            before?.Close();
            before = slide;
            yield return Wait.Seconds(SlideSeconds - FadeSeconds);
        }
        yield return Wait.Seconds(RestSeconds);
        Skip();
    }

    public void Skip()
    {
        if (isOver) return;
        isOver = true;
        var prefs = Run.Get<Prefs>();
        prefs.Set(FinishedKey, 1);
        prefs.Save();
        Begin(GoToTheMap());
    }

    /// <summary>The map begins in the dark: the last picture stays in front of it until that is there, or the map has failed.</summary>
    IEnumerator<Wait> GoToTheMap()
    {
        slides.Stop();
        skip.OrNullIfGone()?.Close();
        canvas.Layer = InFrontOfTheDark;
        canvas.FadesAsOne = true;
        var map = Run.Scenes.OpenOnTop(MapPath);
        yield return Wait.For(map);
        Run.Scenes.SetActive(MapPath);
        var dark = map.Root!.FindBelow<DayController>()!;
        for (double until = Clock.Time + LongestWaitForMap; !dark.IsShown && Clock.Time < until;) yield return Wait.Frame;
        yield return Wait.For(Object.Value(() => canvas.Alpha, v => canvas.Alpha = (float)v, 0, FadeSeconds));
        Run.Scenes.Close(CinematicScene.Path);
    }

    sealed class SkipButton(Action skip) : View
    {
        protected override Component Build() => Kit.SkipButton(skip).At(1, 0, -Theme.Margin, Theme.Margin);
    }
}
