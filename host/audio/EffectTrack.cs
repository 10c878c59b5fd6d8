using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>A recorded sound, played once from its start.</summary>
sealed class EffectTrack(string name, ReadOnlyMemory<byte> samples, bool isStereo, int silentFrames) : Track(name)
{
    int place = -silentFrames;

    public override bool IsEffect => true;

    protected override int Read(Span<float> stereo)
    {
        var from = MemoryMarshal.Cast<byte, short>(samples.Span);
        int length = isStereo ? from.Length / 2 : from.Length, i = 0;
        for (; i < stereo.Length / 2 && place < length; i++, place++)
        {
            stereo[2 * i] = place < 0 ? 0 : from[isStereo ? 2 * place : place] / 32768f;
            stereo[2 * i + 1] = place < 0 ? 0 : from[isStereo ? 2 * place + 1 : place] / 32768f;
        }
        return i;
    }
}
