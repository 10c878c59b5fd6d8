/*
 * Checks how text is measured, broken into lines, coloured, split between fonts and given a
 * direction. Sizes are read from a Label without drawing it. Line breaks are checked by drawing
 * the same text twice, once with explicit breaks and once with spaces, and comparing the pictures;
 * PictureOf uses a new Run each time, so both come from the same frame.
 */
namespace Wemble.Tests.Host.Draw;

public class LabelTests
{
    static Label NewLabel(Run run, string text) => new SceneObject("label", run.Root).Add(new Label { Text = text, Size = 40 });

    [Fact]
    public void SizeOfALabelIsKnownBeforeItIsDrawn()
    {
        using var run = new Run(new() { Strict = true });
        var label = NewLabel(run, "12345 stars");
        float line = label.BoxSize.Y, whole = label.BoxSize.X;
        // With .7 of its width the text needs a second line. ShrinkToFit then brings it back to
        // one line with smaller letters, which is why the box becomes lower than the first line
        // was.
        label.Width = whole * .7f;
        Assert.Equal(label.Width, label.BoxSize.X);
        Assert.Equal(line * 2, label.BoxSize.Y, 1f);
        label.ShrinkToFit = true;
        Assert.True(label.BoxSize.Y < line && label.TextSize.X <= label.Width + 1);
    }

    [Fact]
    public void ColouredWordsAreAsWideAsPlainOnes()
    {
        using var run = new Run(new() { Strict = true });
        Assert.Equal(NewLabel(run, "only three left").BoxSize.X, NewLabel(run, "only <color=red>three</color> left").BoxSize.X, .5f);
        // A tag with an unknown colour stays in the text as ordinary letters, so the label becomes
        // much wider than its single letter.
        Assert.True(NewLabel(run, "<color=what>a</color>").BoxSize.X > NewLabel(run, "a").BoxSize.X * 3);
    }

    static byte[] PictureOf(string text, float width, Side side = Side.Middle)
    {
        using var run = new Run(new() { Strict = true });
        var canvas = Canvas.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());
        new SceneObject("label", canvas.Object)
            .Add(new Label { Text = text, Size = 80, Width = width, Side = side, Colour = SkiaSharp.SKColors.Red });
        run.Step();
        return run.TakePicture();
    }

    [Fact]
    public void LineBreakDrawsNothing() => Assert.Equal(PictureOf("Hello there", 260), PictureOf("Hello\nthere", 260));

    [Theory]
    [InlineData("tea tea tea tea tea", "tea tea tea tea\ntea tea", Side.Middle)]
    [InlineData("tea tea tea tea tea", "tea tea tea tea\ntea tea", Side.Start)]
    [InlineData("tea tea tea", "tea tea tea\ntea tea\ntea tea", Side.Middle)]
    public void NoWordIsLeftAloneInTheLastLine(string widest, string lines, Side side)
    {
        using var run = new Run(new() { Strict = true });
        // The width is measured at size 40 but drawn at 80, hence the factor 2. The 20 is slack,
        // too little for another word.
        float room = NewLabel(run, widest).BoxSize.X * 2 + 20;
        // Filling each line would leave one word over: six words in room for five would break as 5
        // and 1, but 4 and 2 are expected. Seven words in room for three become 3, 2 and 2.
        Assert.Equal(PictureOf(lines, room, side), PictureOf(lines.Replace('\n', ' '), room, side));
    }

    [Fact]
    public void EmojiAreDrawnWithTheGamesOwnFont()
    {
        using var run = new Run(new() { Strict = true });
        var fonts = run.Get<Fonts>();
        var parts = fonts.SplitByTypeface("سارا 🌷❤️ Sara", fonts.Of("Lalezar")).ToList();
        // The heart is followed by a variation selector, which must stay with it in the emoji
        // part. The spaces stay with the words beside them.
        Assert.Equal(["سارا ", "🌷❤️", " Sara"], parts.Select(p => p.Text));
        Assert.Equal(["Lalezar", "Noto Emoji", "Lalezar"], parts.Select(p => p.Face.FamilyName));
    }

    [Theory]
    [InlineData("سلام Ali!", true, true)]
    [InlineData("Ali سلام", true, true)]
    [InlineData("Ali سلام", false, false)]
    [InlineData("Ali \u2764\uFE0F 12!", true, false)]
    [InlineData("+۵", true, false)]
    public void DirectionOfALineDependsOnItsWords(string text, bool inPersian, bool fromRight) =>
        Assert.Equal(fromRight, TextLayout.IsRightToLeft(text, inPersian));
}
