using Wemble.ContentBuilder.Sound;

namespace Wemble.Tests.Content;

public class TapeTests
{
    const int Frames = 100_003;  // the last packet is not full

    /// <summary>A tone whose end fits its beginning, so that any jump between them is an error.</summary>
    static float Tone(int frame) => .5f * MathF.Sin(2 * MathF.PI * 700 * (frame % Frames) / Frames);

    static OpusTape Loop()
    {
        var sheet = new StereoBuffer(Frames);
        for (int i = 0; i < Frames; i++) sheet.Left[i] = sheet.Right[i] = Tone(i);
        return new(TapeWriter.Write(sheet, loops: true));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(50_000)]
    [InlineData(Frames - 2000)]  // from the end into the beginning
    public void LoopCanBeReadFromAnyPosition(int from)
    {
        float[] stereo = new float[8000];
        Assert.Equal(4000, new TapeReader(Loop(), from).Read(stereo));
        for (int i = 0; i < 4000; i++) Assert.Equal(Tone(from + i), stereo[2 * i], .05f);
    }
}
