using System.Buffers.Binary;

namespace Wemble.Host;

/// <summary>
/// Opus packets of 20 ms and their table. The tape begins four packets before the first sound: a decoder needs these, and the
/// codec's own delay, to find its way in.
/// </summary>
public sealed class OpusTape
{
    public const int PacketFrames = 960;
    public const int EarlyPackets = 4;
    const int HeaderBytes = 16;

    readonly ReadOnlyMemory<byte> bytes;
    readonly int[] starts;

    public OpusTape(ReadOnlyMemory<byte> bytes)
    {
        var header = bytes.Span;
        Frames = BinaryPrimitives.ReadInt32LittleEndian(header);
        Delay = BinaryPrimitives.ReadInt32LittleEndian(header[4..]);
        IsRing = header[8] == 1;
        starts = new int[BinaryPrimitives.ReadInt32LittleEndian(header[12..]) + 1];
        starts[0] = HeaderBytes + 2 * (starts.Length - 1);
        for (int i = 1; i < starts.Length; i++)
            starts[i] = starts[i - 1] + BinaryPrimitives.ReadUInt16LittleEndian(header[(HeaderBytes + 2 * (i - 1))..]);
        this.bytes = bytes;
    }

    /// <summary>The length of the music itself, 48,000 to a second.</summary>
    public int Frames { get; }

    /// <summary>How much later than put in the codec gives a sound out.</summary>
    public int Delay { get; }

    /// <summary>Its end leads into its start.</summary>
    public bool IsRing { get; }

    public int Packets => starts.Length - 1;
    public ReadOnlySpan<byte> Packet(int index) => bytes.Span[starts[index]..starts[index + 1]];

    public static byte[] Write(int frames, int delay, bool isRing, IReadOnlyList<byte[]> packets)
    {
        byte[] tape = new byte[HeaderBytes + packets.Sum(p => 2 + p.Length)];
        BinaryPrimitives.WriteInt32LittleEndian(tape, frames);
        BinaryPrimitives.WriteInt32LittleEndian(tape.AsSpan(4), delay);
        tape[8] = isRing ? (byte)1 : (byte)0;
        BinaryPrimitives.WriteInt32LittleEndian(tape.AsSpan(12), packets.Count);
        int at = HeaderBytes + 2 * packets.Count;
        for (int i = 0; i < packets.Count; i++)
        {
            BinaryPrimitives.WriteUInt16LittleEndian(tape.AsSpan(HeaderBytes + 2 * i), checked((ushort)packets[i].Length));
            packets[i].CopyTo(tape, at);
            at += packets[i].Length;
        }
        return tape;
    }
}
