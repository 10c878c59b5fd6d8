namespace Wemble.Host;

/// <summary>Plays a tune or a longer sound, which is compressed.</summary>
/// <param name="from">The frame at which to begin.</param>
/// <param name="silentFrames">How long to wait before that.</param>
sealed class TapeTrack(string name, OpusTape tape, int from = 0, bool isEffect = false, int silentFrames = 0) : Track(name)
{
    TapeReader? reader;
    int silentFramesLeft = silentFrames;

    public override bool IsEffect => isEffect;

    protected override int Read(Span<float> stereo)
    {
        int silent = Math.Min(silentFramesLeft, stereo.Length / 2);
        stereo[..(silent * 2)].Clear();
        silentFramesLeft -= silent;
        reader ??= new(tape, from);  // PERF: made here on the sound thread, because its first seek takes too long for a frame of the game
        return silent + reader.Read(stereo[(silent * 2)..]);
    }
}
