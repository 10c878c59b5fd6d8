namespace Wemble.AdsAnalytics;

/// <summary>Puts the town's films on the screen: each once, in any order, before one comes again.</summary>
public sealed class Cinema(Run run)
{
    const int InFrontOfLoading = 6000;

    readonly List<Film> bag = [];
    Film? last;
    FilmScreen? screen;

    Film[] All => run.Get<Assets>().Load<Film[]>("data/films")!;

    public IEnumerable<string> Names => All.Select(film => film.Name);

    /// <summary>The name of the film that runs just now.</summary>
    public string? Running => screen.OrNullIfGone() is { IsOver: false } ? last!.Name : null;

    /// <summary>This one comes next.</summary>
    public void Choose(string name) => bag.Add(All.First(film => film.Name == name));

    /// <param name="ended">True: it was watched to its end. The game goes on again by then.</param>
    /// <returns>Null where films end at once.</returns>
    internal FilmScreen? Play(bool isRewarded, Action clicked, Action<bool> ended)
    {
        if (run.Get<StandInAds>().FilmsEndAtOnce)
        {
            ended(true);
            return null;
        }
        // It belongs to no scene: the one below may change meanwhile.
        var house = new SceneObject("film", run.Root);
        run.Scenes.KeepAcrossScenes(house);
        return screen = Canvas.InFrontOf(house.Add<Camera>(), InFrontOfLoading).Open(new FilmScreen(Draw(), isRewarded, clicked, ended, house.Destroy));
    }

    Film Draw()
    {
        if (bag.Count == 0) bag.AddRange(All.OrderBy(_ => run.VisualRandom.Next()).OrderBy(film => film != last));
        last = bag[^1];
        bag.RemoveAt(bag.Count - 1);
        return last;
    }
}
