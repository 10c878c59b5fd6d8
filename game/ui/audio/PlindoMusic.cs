using Wemble.Host;

namespace Wemble.Ui;

/// <summary>
/// The two musics of the game: one for the map (meta), one for the level (core). Each goes on where it was stopped.
/// </summary>
public static class PlindoMusic
{
    const double VolumeSeconds = 1;

    static Players Both => Run.Current.Get<Players>();

    public static void SetVolumeMeta(float target) => Both.Meta.FadeTo(target, VolumeSeconds);
    public static void StopMusicMeta() => Both.Meta.Stop();

    /// <summary>Rises from silence.</summary>
    public static void PlayMusicMeta(float target)
    {
        Both.Meta.Volume = 0;
        Both.Meta.Play(target);
    }

    public static void SetVolumeCore(float target) => Both.Core.FadeTo(target, VolumeSeconds);
    public static void StopMusicCore() => Both.Core.Stop();

    /// <summary>Rises from its present volume.</summary>
    public static void PlayMusicCore(float target, bool fromStart) => Both.Core.Play(target, fromStart);

    /// <summary>The tune of the next level; the one before fades out.</summary>
    public static void ChooseCore(string tune)
    {
        var next = Run.Current.Get<Music>().Of(tune);
        if (next == Both.Core) return;
        Both.Core.Stop();
        Both.Core = next;
    }

    /// <summary>Unheard, both go on with their fades and places.</summary>
    public static void MuteMusic() => Run.Current.Get<Music>().On = false;
    public static void UnMuteMusic() => Run.Current.Get<Music>().On = true;

    sealed class Players(Run run)
    {
        public Tune Meta = run.Get<Music>().Of("map");
        public Tune Core = run.Get<Music>().Of("level-flow");
    }
}
