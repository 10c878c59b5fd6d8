namespace Wemble.Ui;

/// <summary>
/// The two musics of the game: one for the map (meta), one for the level (core). Each goes on where it was stopped. Who starts one
/// ends the song that may still sound: a scene's, or the fanfare of a level that was left.
/// </summary>
public static class PlindoMusic
{
    const double VolumeSeconds = 1;
    const float BehindDialog = .45f;
    const int Morning = 6, Evening = 18;

    static Players Now => Run.Current.Get<Players>();

    public static void SetVolumeMeta(float target) => Now.Meta.FadeTo(target, VolumeSeconds);
    public static void StopMusicMeta() => Now.Meta.Stop();

    /// <summary>Rises from silence.</summary>
    public static void PlayMusicMeta(float target)
    {
        Change(ref Now.Meta, Run.Current.Clock.Now.Hour is >= Morning and < Evening ? "map" : "map-evening");
        Run.Current.Get<Music>().EndSong();
        Now.Meta.Volume = 0;
        Now.Meta.Play(target);
    }

    /// <summary>Beside a dialog in which the player decides: after its fanfare the tune comes back, low.</summary>
    public static void LowerMusicCore() => SetVolumeCore(BehindDialog);

    public static void SetVolumeCore(float target) => Now.Core.FadeTo(target, VolumeSeconds);
    public static void StopMusicCore() => Now.Core.Stop();

    /// <summary>Rises from its present volume.</summary>
    /// <param name="tune">Null: that of the level that is played.</param>
    public static void PlayMusicCore(float target, bool fromStart, string? tune = null)
    {
        Run.Current.Get<Music>().EndSong();
        if (tune != null) Change(ref Now.Core, tune);
        Now.Core.Play(target, fromStart);
    }

    /// <summary>Unheard, both go on with their fades and places.</summary>
    public static void MuteMusic() => Run.Current.Get<Music>().On = false;
    public static void UnMuteMusic() => Run.Current.Get<Music>().On = true;

    static void Change(ref Tune playing, string name)
    {
        var next = Run.Current.Get<Music>().Of(name);
        if (next != playing) playing.Stop();
        playing = next;
    }

    sealed class Players(Run run)
    {
        public Tune Meta = run.Get<Music>().Of("map");
        public Tune Core = run.Get<Music>().Of("level-flow");
    }
}
