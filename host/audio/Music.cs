namespace Wemble.Host;

/// <summary>
/// The tunes of a run, one player each, and the songs among the effects: two melodies at once are a noise, so the tunes make way for
/// each song as long as it lasts. Switched off or hushed, they go on unheard.
/// </summary>
public sealed class Music
{
    const double ReturnSeconds = 1.2;

    readonly Run run;
    readonly AudioContent content;
    readonly Mixer mixer;
    readonly Dictionary<string, Tune> tunes = [];
    Track? song;
    double songFrom = double.NegativeInfinity, songTo = double.NegativeInfinity;
    float leftBeforeSong = 1;

    public Music(Run run)
    {
        this.run = run;
        content = run.Get<AudioContent>();
        mixer = run.Get<Mixer>();
        run.Draw += PassOn;
    }

    public bool On { get; set; } = true;

    /// <summary>Something else has the player's ear for a while; their own choice stays as it is.</summary>
    public bool IsHushed { get; set; }

    public Tune Of(string name)
    {
        if (tunes.TryGetValue(name, out var tune)) return tune;
        if (!content.Table.Tunes.TryGetValue(name, out double seconds)) run.Note($"There is no tune '{name}'.");
        return tunes[name] = new(name, seconds, run.Clock);
    }

    /// <summary>The song before it ends.</summary>
    internal void MakeWay(Track? newSong, double seconds)
    {
        leftBeforeSong = BesideSong;
        song?.Leave(Tune.FadeSeconds);
        song = newSong;
        songFrom = run.Clock.Real;
        songTo = songFrom + seconds - ReturnSeconds;  // its last chord rings out meanwhile
    }

    /// <summary>Something new begins that has a tune of its own.</summary>
    public void EndSong()
    {
        song?.Leave(Tune.FadeSeconds);
        song = null;
        songTo = Math.Min(songTo, run.Clock.Real);
    }

    /// <summary>What a song leaves of the tunes.</summary>
    public float BesideSong
    {
        get
        {
            double goes = (run.Clock.Real - songFrom) / Tune.FadeSeconds, returns = (run.Clock.Real - songTo) / ReturnSeconds;
            return (float)Math.Max(leftBeforeSong * (1 - Math.Clamp(goes, 0, 1)), Math.Clamp(returns, 0, 1));
        }
    }

    /// <summary>The clock alone decides where a tune stands and how loud it is; the mixer learns of it here.</summary>
    void PassOn()
    {
        if (!mixer.IsHeard) return;
        foreach (var tune in tunes.Values) tune.PassOn(mixer, content, On && !IsHushed, BesideSong);
    }
}
