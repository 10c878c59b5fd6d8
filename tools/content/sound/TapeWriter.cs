using Concentus;
using Concentus.Enums;
using Wemble.Host;

namespace Wemble.ContentBuilder.Sound;

static class TapeWriter
{
    const int BitsASecond = 96_000;

    /// <summary>The same text gives the same bytes on every machine, whatever is installed there.</summary>
    static TapeWriter() => OpusCodecFactory.AttemptToUseNativeLibrary = false;

    /// <summary>Packs a piece so that a player may begin anywhere; a ring also closes inside the codec.</summary>
    public static byte[] Write(StereoBuffer sheet, bool isRing)
    {
        var encoder = OpusCodecFactory.CreateEncoder(Mixer.Rate, 2, OpusApplication.OPUS_APPLICATION_AUDIO);
        encoder.Bitrate = BitsASecond;
        encoder.SignalType = OpusSignal.OPUS_SIGNAL_MUSIC;
        int early = OpusTape.EarlyPackets * OpusTape.PacketFrames;
        int count = (early + encoder.Lookahead + sheet.Frames + OpusTape.PacketFrames - 1) / OpusTape.PacketFrames;
        float[] frame = new float[OpusTape.PacketFrames * 2];
        byte[] room = new byte[4000];
        var packets = new List<byte[]>();
        for (int i = 0; i < count; i++)
        {
            Fill(frame, sheet, i * OpusTape.PacketFrames - early, isRing);
            int length = encoder.Encode(frame, OpusTape.PacketFrames, room, room.Length);
            packets.Add(room[..length]);
        }
        return OpusTape.Write(sheet.Frames, encoder.Lookahead, isRing, packets);
    }

    static void Fill(float[] frame, StereoBuffer sheet, int from, bool isRing)
    {
        for (int i = 0; i < OpusTape.PacketFrames; i++)
        {
            int at = from + i;
            if (isRing) at = (at % sheet.Frames + sheet.Frames) % sheet.Frames;
            bool isThere = at >= 0 && at < sheet.Frames;
            frame[2 * i] = isThere ? sheet.Left[at] : 0;
            frame[2 * i + 1] = isThere ? sheet.Right[at] : 0;
        }
    }
}
