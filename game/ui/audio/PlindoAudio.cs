namespace Wemble.Ui;

/// <summary>Short sound effects, each by its name in the library.</summary>
public static class PlindoAudio
{
    static Sounds Sounds => Run.Current.Get<Sounds>();

    /// <param name="delay">Seconds of game time.</param>
    /// <param name="rise">For a sound with a scale: how high on it, from 1.</param>
    public static void Play(AudioLibrary audioItem, float delay = 0, int rise = 1, float volume = 1)
    {
        if (delay > 0) Run.Current.Root.Later(delay, () => Play(audioItem, 0, rise, volume));
        else Sounds.Play(audioItem.ToString(), rise, volume: volume);
    }

    public static void MuteSFX() => Sounds.On = false;
    public static void UnMuteSFX() => Sounds.On = true;
}
