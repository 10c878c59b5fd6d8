namespace Wemble.Ui;

/// <summary>Plays sound effects.</summary>
public static class PlindoAudio
{
    static Sounds Sounds => Run.Current.Get<Sounds>();

    /// <param name="delay">The delay in seconds of game time.</param>
    /// <param name="rise">The pitch of sounds that get higher with each repetition, such as matches in a row. 1 is the lowest.</param>
    public static void Play(AudioLibrary audioItem, float delay = 0, int rise = 1, float volume = 1)
    {
        if (delay > 0) Run.Current.Root.Later(delay, () => Play(audioItem, 0, rise, volume));
        else Sounds.Play(audioItem.ToString(), rise, volume: volume);
    }

    public static void MuteSFX() => Sounds.On = false;
    public static void UnMuteSFX() => Sounds.On = true;
}
