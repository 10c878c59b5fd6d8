using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Splash;

/// <summary>Brings the game up behind the splash: it loads the map, moves the bar, and lets the player in.</summary>
public sealed class GameLoaderManager : Component
{
    const double FirstStepSeconds = .35, LastStepSeconds = 1;

    // The map begins in the dark: the splash stays until that lifts.
    const double FadeAfter = .35, FadeSeconds = 1;
    const float Step1 = .67f, Step4 = .73f, Step5 = .87f;

    readonly SplashView view;
    readonly Canvas canvas;
    Block? mapCover;

    internal GameLoaderManager(SplashView view, Canvas canvas)
    {
        this.view = view;
        this.canvas = canvas;
    }

    sealed class Gate
    {
        public bool IsOpen = true;
    }

    /// <summary>False while the splash covers the map: what greets the player there waits for it.</summary>
    public static bool CanLoadGame { get => Run.Current.Get<Gate>().IsOpen; private set => Run.Current.Get<Gate>().IsOpen = value; }

    protected override void Created()
    {
        CanLoadGame = false;
        view.PlayTapped += GoToMetaScene;
    }

    protected override void Started()
    {
        var build = BuildInfo.GetDefault();
        view.Version = $"v{build.versionName}s{(int)build.marketType}c{ABTestRepository.GetCohort()?.ToLowerInvariant()}";
        Run.Get<Music>().Of("splash").Play();
        Begin(LoadMetaScene());
    }

    IEnumerator<Wait> LoadMetaScene()
    {
        var pictures = Run.Outside(Run.Get<Pictures>().Ready("town", "interface"));
        yield return Wait.For(ShowPercentageContinuous(0, Step1, FirstStepSeconds));
        yield return Wait.For(pictures);
        view.Progress = Step4;
        var load = Run.Scenes.OpenOnTop(MetaScene.Path);
        while (!load.IsDone)
        {
            view.Progress = Step4 + (Step5 - Step4) * (float)Math.Min(1, load.Progress / .9);
            yield return Wait.Frame;
        }
        // Drawing what nobody sees would cost as much as the splash itself.
        mapCover = load.Root!.Add(new Block { Fade = 0 });
        Run.Scenes.SetActive(MetaScene.Path);
        yield return Wait.For(ShowPercentageContinuous(Step5, 1, LastStepSeconds));
        view.ShowPlayButton();
    }

    IEnumerator<Wait> ShowPercentageContinuous(float start, float end, double duration)
    {
        for (double t = 0; t < duration;)
        {
            t += Clock.Delta;
            view.Progress = start + (end - start) * (float)Math.Min(1, t / duration);
            yield return Wait.Frame;
        }
        view.Progress = end;
    }

    void GoToMetaScene() => view.HidePlayButton().OnEnd(LetIn);

    void LetIn()
    {
        CanLoadGame = true;
        mapCover?.Remove();
        Run.Get<Music>().Of("splash").Stop();
        view.GiveWay();
        Object.Value(() => canvas.Fade, v => canvas.Fade = (float)v, 0, FadeSeconds).After(FadeAfter)
            .OnEnd(() => Run.Scenes.Close(SplashScene.Path));
    }
}
