using System.Buffers.Binary;

namespace Wemble.Host;

/// <summary>
/// A sound or tune that is compressed with the codec Opus, in packets of 20 ms. Before the first sound there are four more packets, because
/// a decoder needs some time until its output is right.
/// </summary>
public sealed class OpusTape
{
    public const int PacketFrames = 960;
    public const int EarlyPackets = 4;
    const int HeaderBytes = 16;

    readonly ReadOnlyMemory<byte> bytes;
    readonly int[] packetStarts;

    /// <param name="bytes">
    /// The content of the file: a header of four numbers, then the length of each packet in two bytes, then the packets themselves.
    /// </param>
    public OpusTape(ReadOnlyMemory<byte> bytes)
    {
        var tape = bytes.Span;
        Frames = BinaryPrimitives.ReadInt32LittleEndian(tape);
        Delay = BinaryPrimitives.ReadInt32LittleEndian(tape[4..]);
        Loops = BinaryPrimitives.ReadInt32LittleEndian(tape[8..]) == 1;
        int packetCount = BinaryPrimitives.ReadInt32LittleEndian(tape[12..]);
        packetStarts = new int[packetCount + 1];  // the last one is the end of the last packet
        packetStarts[0] = HeaderBytes + 2 * packetCount;
        for (int i = 0; i < packetCount; i++)
        {
            int packetLength = BinaryPrimitives.ReadUInt16LittleEndian(tape[(HeaderBytes + 2 * i)..]);
            packetStarts[i + 1] = packetStarts[i] + packetLength;
        }
        this.bytes = bytes;
    }

    /// <summary>The length in frames, without the additional packets. A second has 48,000 frames.</summary>
    public int Frames { get; }

    /// <summary>By how many frames the codec delays the sound.</summary>
    public int Delay { get; }

    /// <summary>How many frames of the packets come before the first frame of the sound.</summary>
    public int FramesBeforeSound => EarlyPackets * PacketFrames + Delay;

    /// <summary>Whether the tune begins again after its end, without a gap.</summary>
    public bool Loops { get; }

    public int PacketCount => packetStarts.Length - 1;
    public ReadOnlySpan<byte> Packet(int index) => bytes.Span[packetStarts[index]..packetStarts[index + 1]];

    /// <summary>Puts the packets of a compressed sound into one file, after a header that describes them.</summary>
    /// <param name="frames">See <see cref="Frames"/>.</param>
    /// <param name="delay">See <see cref="Delay"/>.</param>
    public static byte[] Write(int frames, int delay, bool loops, IReadOnlyList<byte[]> packets)
    {
        byte[] tape = new byte[HeaderBytes + packets.Sum(p => 2 + p.Length)];
        BinaryPrimitives.WriteInt32LittleEndian(tape, frames);
        BinaryPrimitives.WriteInt32LittleEndian(tape.AsSpan(4), delay);
        BinaryPrimitives.WriteInt32LittleEndian(tape.AsSpan(8), loops ? 1 : 0);
        BinaryPrimitives.WriteInt32LittleEndian(tape.AsSpan(12), packets.Count);
        int packetStart = HeaderBytes + 2 * packets.Count;  // after the lengths of all packets
        for (int i = 0; i < packets.Count; i++)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(tape.AsSpan(HeaderBytes + 2 * i), checked((ushort)packets[i].Length));
            packets[i].CopyTo(tape, packetStart);
            packetStart += packets[i].Length;
        }
        return tape;
    }
}
