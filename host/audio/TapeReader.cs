using Concentus;

namespace Wemble.Host;

/// <summary>Plays a tape from any place, round and round when it is a ring.</summary>
public sealed class TapeReader
{
    /// <summary>In the middle of a tape the codec needs longer to learn how loud it is.</summary>
    const int RunUpPackets = 10;

    readonly OpusTape tape;
    readonly IOpusDecoder decoder;
    readonly float[] packet = new float[OpusTape.PacketFrames * 2];
    int nextPacket, used = OpusTape.PacketFrames;

    /// <summary>The same codec on every machine, whatever is installed there.</summary>
    static TapeReader() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    public TapeReader(OpusTape tape, int from = 0)
    {
        this.tape = tape;
        decoder = OpusCodecFactory.CreateDecoder(Mixer.Rate, 2);
        Seek(from);
    }

    /// <summary>The frame that is read next.</summary>
    public int Place { get; private set; }

    public void Seek(int place)
    {
        Place = tape.IsRing ? place % tape.Frames : Math.Min(place, tape.Frames);
        int inTape = Place + tape.Delay + OpusTape.EarlyPackets * OpusTape.PacketFrames;
        int wanted = inTape / OpusTape.PacketFrames;
        nextPacket = Math.Max(0, wanted - RunUpPackets);
        decoder.ResetState();
        while (nextPacket <= wanted) Decode();
        used = inTape % OpusTape.PacketFrames;
    }

    /// <returns>The frames read: fewer than asked for only at the end of what is no ring.</returns>
    public int Read(Span<float> stereo)
    {
        int wanted = stereo.Length / 2, read = 0;
        while (read < wanted)
        {
            if (Place == tape.Frames)
            {
                if (!tape.IsRing) break;
                Seek(0);
            }
            if (used == OpusTape.PacketFrames) Decode();
            int count = Math.Min(Math.Min(wanted - read, OpusTape.PacketFrames - used), tape.Frames - Place);
            packet.AsSpan(used * 2, count * 2).CopyTo(stereo[(read * 2)..]);
            used += count;
            Place += count;
            read += count;
        }
        return read;
    }

    void Decode()
    {
        if (nextPacket < tape.Packets) decoder.Decode(tape.Packet(nextPacket), packet, OpusTape.PacketFrames, false);
        else packet.AsSpan().Clear();
        nextPacket++;
        used = 0;
    }
}
