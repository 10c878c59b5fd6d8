namespace Wemble.AdsAnalytics;

/// <summary>
/// Plays the films that the stand-ins of the ad networks show as their adverts. The order is random, and each film is shown once before one
/// is repeated.
/// </summary>
public sealed class FilmPlayer(Run run)
{
    /// <summary>The drawing order of the film's camera: films are drawn in front of the loading screen.</summary>
    const int InFrontOfLoading = 6000;

    /// <summary>The films that come next. The last one is taken first.</summary>
    readonly List<Film> upcoming = [];
    Film? latest;
    FilmScreen? screen;

    Film[] All => run.Get<Assets>().Load<Film[]>("data/films")!;

    public IEnumerable<string> Names => All.Select(film => film.Name);

    /// <summary>The name of the film that is running now, or null.</summary>
    public string? Running => screen.OrNullIfGone() is { IsOver: false } ? latest!.Name : null;

    /// <summary>Makes this film the next one.</summary>
    public void Choose(string name) => upcoming.Add(All.First(film => film.Name == name));

    /// <param name="ended">Called with true if the film was watched to its end. The game is no longer paused then.</param>
    /// <returns>Null if the film isn't shown, because adverts count as watched at once in this run.</returns>
    internal FilmScreen? Play(bool isRewarded, Action clicked, Action<bool> ended)
    {
        if (run.Get<StandInAds>().FilmsEndAtOnce)
        {
            ended(true);
            return null;
        }

        // The film belongs to no scene, because the scene below it may be closed while it runs.
        var root = new SceneObject("film", run.Root);
        run.Scenes.KeepAcrossScenes(root);
        var canvas = Canvas.InFrontOf(root.Add<Camera>(), layer: InFrontOfLoading);
        screen = canvas.Open(new FilmScreen(TakeNext(), isRewarded, clicked, ended, gone: root.Destroy));
        return screen;
    }

    Film TakeNext()
    {
        if (upcoming.Count == 0)
        {
            // Films are taken from the end of the list. The film that was shown last is put at the start, so it isn't repeated at once.
            var shuffled = All.OrderBy(_ => run.VisualRandom.Next());
            upcoming.AddRange(shuffled.OrderBy(film => film == latest ? 0 : 1));
        }
        latest = upcoming[^1];
        upcoming.RemoveAt(upcoming.Count - 1);
        return latest;
    }
}
