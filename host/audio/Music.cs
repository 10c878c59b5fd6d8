namespace Wemble.Host;

/// <summary>
/// The background music. Some effects are songs, short melodies of their own. While one is playing, the music fades out, because two
/// melodies at once sound bad. While the music is switched off or hushed, its position goes on, but nothing is heard.
/// </summary>
public sealed class Music
{
    const double ReturnSeconds = 1.2;

    readonly Run run;
    readonly AudioContent content;
    readonly Mixer mixer;
    readonly Dictionary<string, Tune> tunes = [];
    Track? song;

    // When the music begins to fade out for a song, and when it begins to return.
    double fadeOutStart = double.NegativeInfinity, returnStart = double.NegativeInfinity;
    float volumeAtFadeOut = 1;

    public Music(Run run)
    {
        this.run = run;
        content = run.Get<AudioContent>();
        mixer = run.Get<Mixer>();
        run.Draw += UpdateMixer;
    }

    /// <summary>Whether the player has switched the music on.</summary>
    public bool On { get; set; } = true;

    /// <summary>Whether the music is silent for a while, for example during a video. The player's own choice doesn't change.</summary>
    public bool IsHushed { get; set; }

    public Tune Of(string name)
    {
        if (tunes.TryGetValue(name, out var tune)) return tune;
        if (!content.Table.Tunes.TryGetValue(name, out double seconds)) run.Note($"There is no tune '{name}'.");
        tune = new(name, seconds, run.Clock);
        tunes[name] = tune;
        return tune;
    }

    /// <summary>Fades the music out for a song. If another song is playing, that one ends.</summary>
    /// <param name="newSong">Null if there is no sound device.</param>
    internal void FadeOutForSong(Track? newSong, double seconds)
    {
        volumeAtFadeOut = VolumeBesideSong;
        song?.FadeOut(Tune.FadeSeconds);
        song = newSong;
        fadeOutStart = run.Clock.Real;
        returnStart = fadeOutStart + seconds - ReturnSeconds;  // the music comes back while the last chord of the song fades
    }

    /// <summary>Ends a song that is playing. Called when something with its own music begins.</summary>
    public void EndSong()
    {
        song?.FadeOut(Tune.FadeSeconds);
        song = null;
        returnStart = Math.Min(returnStart, run.Clock.Real);
    }

    /// <summary>How loud the music is now because of a song, from 0 to 1.</summary>
    public float VolumeBesideSong
    {
        get
        {
            double fadedOut = Math.Clamp((run.Clock.Real - fadeOutStart) / Tune.FadeSeconds, 0, 1);
            double fadedIn = Math.Clamp((run.Clock.Real - returnStart) / ReturnSeconds, 0, 1);
            return (float)Math.Max(volumeAtFadeOut * (1 - fadedOut), fadedIn);
        }
    }

    /// <summary>
    /// Tells the mixer in each frame which tunes are heard, and how loud. Their position and volume depend only on the clock.
    /// </summary>
    void UpdateMixer()
    {
        if (!mixer.IsMixing) return;
        foreach (var tune in tunes.Values) tune.UpdateMixer(mixer, content, On && !IsHushed, VolumeBesideSong);
    }
}
