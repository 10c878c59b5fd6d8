namespace Wemble.Ui;

/// <summary>
/// Plays the background music: one tune on the map ("meta") and one in a level ("core"). Each continues where it was stopped. Starting one
/// also ends a song that may still be playing, such as the fanfare of the last level.
/// </summary>
public static class PlindoMusic
{
    const double FadeSeconds = 1;
    const float VolumeBehindDialog = .45f;
    const int Morning = 6, Evening = 18;

    static Tunes CurrentTunes => Run.Current.Get<Tunes>();

    public static void SetVolumeMeta(float target) => CurrentTunes.Meta.FadeTo(target, FadeSeconds);
    public static void StopMusicMeta() => CurrentTunes.Meta.Stop();

    /// <summary>Starts the music of the map. It fades in from silence. In the evening and at night another tune is played.</summary>
    public static void PlayMusicMeta(float targetVolume)
    {
        bool isDay = Run.Current.Clock.Now.Hour is >= Morning and < Evening;
        ChangeTune(ref CurrentTunes.Meta, isDay ? "map" : "map-evening");
        Run.Current.Get<Music>().EndSong();
        CurrentTunes.Meta.Volume = 0;
        CurrentTunes.Meta.Play(targetVolume);
    }

    /// <summary>Makes the level's music softer, for the dialog after a win.</summary>
    public static void LowerMusicCore() => SetVolumeCore(VolumeBehindDialog);

    public static void SetVolumeCore(float target) => CurrentTunes.Core.FadeTo(target, FadeSeconds);
    public static void StopMusicCore() => CurrentTunes.Core.Stop();

    /// <summary>Starts the music of the level. It fades from its present volume to the target.</summary>
    /// <param name="tune">The name of a new tune. Null: the same tune as before.</param>
    public static void PlayMusicCore(float targetVolume, bool fromStart, string? tune = null)
    {
        Run.Current.Get<Music>().EndSong();
        if (tune != null) ChangeTune(ref CurrentTunes.Core, tune);
        CurrentTunes.Core.Play(targetVolume, fromStart);
    }

    /// <summary>Makes the music silent. The tunes continue without being heard.</summary>
    public static void MuteMusic() => Run.Current.Get<Music>().On = false;
    public static void UnMuteMusic() => Run.Current.Get<Music>().On = true;

    static void ChangeTune(ref Tune current, string name)
    {
        var next = Run.Current.Get<Music>().Of(name);
        if (next != current) current.Stop();
        current = next;
    }

    sealed class Tunes(Run run)
    {
        public Tune Meta = run.Get<Music>().Of("map");
        public Tune Core = run.Get<Music>().Of("level-flow");
    }
}
