using Wemble.ContentBuilder.Sound;

namespace Wemble.Tests.Content;

public class TapeTests
{
    const int Frames = 100_003;  // no whole number of packets

    /// <summary>A tone that fits the ring exactly, so that any jump at the seam shows.</summary>
    static float Tone(int frame) => .5f * MathF.Sin(2 * MathF.PI * 700 * (frame % Frames) / Frames);

    static OpusTape Ring()
    {
        var sheet = new StereoBuffer(Frames);
        for (int i = 0; i < Frames; i++) sheet.Left[i] = sheet.Right[i] = Tone(i);
        return new(TapeWriter.Write(sheet, loops: true));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50_000)]
    [InlineData(Frames - 2000)]  // across the seam
    public void ARingCanBeEnteredAnywhereAndIsInItsPlaceAtOnce(int from)
    {
        float[] stereo = new float[8000];
        Assert.Equal(4000, new TapeReader(Ring(), from).Read(stereo));
        for (int i = 0; i < 4000; i++) Assert.Equal(Tone(from + i), stereo[2 * i], .05f);
    }
}
