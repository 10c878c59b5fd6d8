using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>Plays a short sound effect once. Its samples aren't compressed: for longer ones, see <see cref="TapeTrack"/>.</summary>
/// <param name="silentFrames">How long to wait before the sound begins.</param>
sealed class SampleTrack(string name, ReadOnlyMemory<byte> samples, bool isStereo, int silentFrames) : Track(name)
{
    /// <summary>The next frame of the sound.</summary>
    int position = -silentFrames;

    public override bool IsEffect => true;

    protected override int Read(Span<float> stereo)
    {
        var source = MemoryMarshal.Cast<byte, short>(samples.Span);
        int length = isStereo ? source.Length / 2 : source.Length;
        int frame = 0;
        while (frame < stereo.Length / 2 && position < length)
        {
            float left = 0, right = 0;
            bool hasBegun = position >= 0;  // a negative position is a silence before the sound
            if (hasBegun)
            {
                left = source[isStereo ? 2 * position : position] / 32768f;
                right = source[isStereo ? 2 * position + 1 : position] / 32768f;
            }
            stereo[2 * frame] = left;
            stereo[2 * frame + 1] = right;
            frame++;
            position++;
        }
        return frame;
    }
}
