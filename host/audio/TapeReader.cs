using Concentus;

namespace Wemble.Host;

/// <summary>Decodes an <see cref="OpusTape"/> from any position. A tune that loops never ends.</summary>
public sealed class TapeReader
{
    /// <summary>
    /// How many packets are decoded before the position at which reading begins. In the middle of a tune the decoder needs so many until
    /// its volume is right.
    /// </summary>
    const int DecoderWarmUpPackets = 10;

    readonly OpusTape tape;
    readonly IOpusDecoder decoder;

    /// <summary>The decoded packet, and how many of its frames were read.</summary>
    readonly float[] packet = new float[OpusTape.PacketFrames * 2];
    int framesReadOfPacket = OpusTape.PacketFrames;
    int nextPacket;

    /// <summary>Always uses the decoder that comes with the game, not one that may be installed on the machine.</summary>
    static TapeReader() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public TapeReader(OpusTape tape, int startFrame = 0)
    {
        this.tape = tape;
        decoder = OpusCodecFactory.CreateDecoder(Mixer.Rate, 2);
        Seek(startFrame);
    }

    /// <summary>The number of the frame that is read next.</summary>
    public int Position { get; private set; }

    /// <summary>Continues at another frame of the sound.</summary>
    public void Seek(int position)
    {
        Position = tape.Loops ? position % tape.Frames : Math.Min(position, tape.Frames);
        int frameInPackets = tape.FramesBeforeSound + Position;
        int packetWithFrame = frameInPackets / OpusTape.PacketFrames;

        decoder.ResetState();
        nextPacket = Math.Max(0, packetWithFrame - DecoderWarmUpPackets);
        while (nextPacket <= packetWithFrame) DecodeNextPacket();
        framesReadOfPacket = frameInPackets % OpusTape.PacketFrames;
    }

    /// <returns>How many frames were read. It is less than requested only at the end of a sound that doesn't loop.</returns>
    public int Read(Span<float> stereo)
    {
        int wanted = stereo.Length / 2, read = 0;
        while (read < wanted)
        {
            if (Position == tape.Frames)
            {
                if (!tape.Loops) break;
                Seek(0);
            }
            if (framesReadOfPacket == OpusTape.PacketFrames) DecodeNextPacket();  // sets framesReadOfPacket to 0
            int leftInPacket = OpusTape.PacketFrames - framesReadOfPacket;
            int leftInTape = tape.Frames - Position;
            int count = Math.Min(wanted - read, Math.Min(leftInPacket, leftInTape));
            packet.AsSpan(framesReadOfPacket * 2, count * 2).CopyTo(stereo[(read * 2)..]);
            framesReadOfPacket += count;
            Position += count;
            read += count;
        }
        return read;
    }

    void DecodeNextPacket()
    {
        if (nextPacket < tape.PacketCount) decoder.Decode(tape.Packet(nextPacket), packet, OpusTape.PacketFrames, false);
        else packet.AsSpan().Clear();
        nextPacket++;
        framesReadOfPacket = 0;
    }
}
