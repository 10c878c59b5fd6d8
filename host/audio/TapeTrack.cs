namespace Wemble.Host;

/// <summary>Plays a tune or a longer sound effect, which is compressed.</summary>
/// <param name="startFrame">The frame at which to begin.</param>
/// <param name="silentFrames">How long to wait before that.</param>
sealed class TapeTrack(string name, OpusTape tape, int startFrame = 0, bool isEffect = false, int silentFrames = 0) : Track(name)
{
    TapeReader? reader;
    int silentFramesLeft = silentFrames;

    public override bool IsEffect => isEffect;

    protected override int Read(Span<float> stereo)
    {
        int silent = Math.Min(silentFramesLeft, stereo.Length / 2);
        stereo[..(silent * 2)].Clear();
        silentFramesLeft -= silent;
        reader ??= new(tape, startFrame);  // PERF: made here on the sound thread: its first seek takes too long for a frame of the game
        return silent + reader.Read(stereo[(silent * 2)..]);
    }
}
