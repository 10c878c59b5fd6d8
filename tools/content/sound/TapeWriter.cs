using Concentus;
using Concentus.Enums;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

/// <summary>Compresses a sound with the Opus codec, in the format of <see cref="OpusTape"/>.</summary>
static class TapeWriter
{
    const int BitsPerSecond = 96_000;
    const int MaxPacketBytes = 4000;

    /// <summary>
    /// Turns off the codec's native library, which some machines have and others don't: the same text must give the same bytes everywhere.
    /// </summary>
    static TapeWriter() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    /// <summary>Compresses the sound, packet by packet.</summary>
    /// <param name="loops">Whether the game repeats the sound. Its end and its start then follow each other without a crack.</param>
    public static byte[] Write(StereoBuffer buffer, bool loops)
    {
        var encoder = OpusCodecFactory.CreateEncoder(Mixer.Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = BitsPerSecond;
        encoder.SignalType = OpusSignal.OPUS_SIGNAL_MUSIC;

        // The first packets come before the sound, because a decoder needs some packets before its output is right.
        int earlyFrames = OpusTape.EarlyPackets * OpusTape.PacketFrames;
        int frameCount = earlyFrames + encoder.Lookahead + buffer.Frames;  // the encoder delays the sound by its lookahead
        int packetCount = (frameCount + OpusTape.PacketFrames - 1) / OpusTape.PacketFrames;  // rounded up
        float[] samples = new float[OpusTape.PacketFrames * 2];
        byte[] encoded = new byte[MaxPacketBytes];
        var packets = new List<byte[]>();
        for (int i = 0; i < packetCount; i++)
        {
            int firstFrame = i * OpusTape.PacketFrames - earlyFrames;  // before frame 0, there is silence, or the end of a loop
            ReadSamples(buffer, firstFrame, loops, samples);
            int length = encoder.Encode(samples, OpusTape.PacketFrames, encoded, encoded.Length);
            packets.Add(encoded[..length]);
        }
        return OpusTape.Write(buffer.Frames, encoder.Lookahead, loops, packets);
    }

    /// <summary>
    /// Copies the samples of one packet. Before the start and after the end there is silence, or the sound again if it loops.
    /// </summary>
    static void ReadSamples(StereoBuffer buffer, int firstFrame, bool loops, float[] samples)
    {
        for (int i = 0; i < OpusTape.PacketFrames; i++)
        {
            int frame = firstFrame + i;
            if (loops) frame = (frame % buffer.Frames + buffer.Frames) % buffer.Frames;  // the frame may be negative
            bool isInside = frame >= 0 && frame < buffer.Frames;
            samples[2 * i] = isInside ? buffer.Left[frame] : 0;
            samples[2 * i + 1] = isInside ? buffer.Right[frame] : 0;
        }
    }
}
