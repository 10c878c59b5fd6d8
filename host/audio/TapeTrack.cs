namespace Wemble.Host;

/// <summary>A tune, or a sound too long to lie unpacked.</summary>
sealed class TapeTrack(string name, OpusTape tape, int from = 0, bool isEffect = false, int silentFrames = 0) : Track(name)
{
    TapeReader? reader;
    int silence = silentFrames;

    public override bool IsEffect => isEffect;

    protected override int Read(Span<float> stereo)
    {
        int quiet = Math.Min(silence, stereo.Length / 2);
        stereo[..(quiet * 2)].Clear();
        silence -= quiet;
        reader ??= new(tape, from);  // here, as finding its way in takes the run's thread too long
        return quiet + reader.Read(stereo[(quiet * 2)..]);
    }
}
