using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>Plays a short sound once.</summary>
/// <param name="silentFrames">How long to wait before the sound begins.</param>
sealed class EffectTrack(string name, ReadOnlyMemory<byte> samples, bool isStereo, int silentFrames) : Track(name)
{
    /// <summary>The next frame of the sound. It is negative during the silence before the sound.</summary>
    int position = -silentFrames;

    public override bool IsEffect => true;

    protected override int Read(Span<float> stereo)
    {
        var source = MemoryMarshal.Cast<byte, short>(samples.Span);
        int length = isStereo ? source.Length / 2 : source.Length;
        int frame = 0;
        // While the position is negative, there is a silence before the sound.
        while (frame < stereo.Length / 2 && position < length)
        {
            int left = isStereo ? 2 * position : position;
            int right = isStereo ? 2 * position + 1 : position;
            stereo[2 * frame] = position < 0 ? 0 : source[left] / 32768f;
            stereo[2 * frame + 1] = position < 0 ? 0 : source[right] / 32768f;
            frame++;
            position++;
        }
        return frame;
    }
}
