/*
 * Builds small SVG drawings with PictureStep and looks at the outcome as the game would. Tests of
 * good drawings give the middle of each picture a telling colour, and MiddleOf loads the built
 * picture in a Run and reads that pixel. The other tests cut the built pages short or give the
 * step faulty drawings and expect an exception or one mistake.
 */
using SkiaSharp;
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class PictureStepTests : ContentTest
{
    /// <summary>
    /// Single quotes become double ones in the whole text, including what is passed in, so a
    /// drawing can be written without escapes but can't contain a single quote of its own.
    /// </summary>
    static string Svg(string inside, string size = "viewBox='0 0 20 20'") =>
        $"<svg xmlns='http://www.w3.org/2000/svg' {size}>{inside}</svg>".Replace('\'', '"');

    /// <summary>The colour in the middle of a picture, as the game gets it.</summary>
    SKColor MiddleOf(string name)
    {
        // Must be called after the build. A mistake there would leave the picture missing or
        // wrong, so it is shown first.
        Assert.Empty(Context.Mistakes);
        using var run = new Run(new() { Content = Context.Built, Strict = true });
        var picture = run.Get<Pictures>().Of(name);
        using var pixels = SKBitmap.FromImage(picture.StoredSizes[1].Page.Read());
        // The picture shares a page with others, so the pixel is taken from the middle of its own
        // rectangle there.
        return pixels.GetPixel((int)picture.StoredSizes[1].Source.MidX, (int)picture.StoredSizes[1].Source.MidY);
    }

    /// <summary>
    /// The ball lies at 5 to 15 in a box of 20, so the middle pixel belongs to it. Its fill names
    /// the colour "main" and falls back to red: the plain box stays red, and the one with the
    /// swatch blue, where main is #0000FF, turns blue.
    /// </summary>
    [Fact]
    public void PictureInsideAnotherIsScaledAndTakesItsColours()
    {
        Write("colours.txt", "blue main=#0000FF");
        Write("pictures/a/ball.svg", Svg("<rect id='r' width='10' height='10' fill='var(--main,#FF0000)'/>", "viewBox='0 0 10 10'"));
        Write("pictures/b/box.svg", Svg("<use href='picture:ball' x='5' y='5' width='10' height='10'/>"));
        // The extra job has to be added before the step runs. It draws the same file a second time
        // under another name.
        Context.Shared<PictureJobs>()
            .Add(new("box#blue", "b", Context.Read("pictures/b/box.svg"), "pictures/b/box.svg") { Swatch = "blue" });

        new PictureStep().Build(Context);

        Assert.Equal(SKColors.Red, MiddleOf("box"));
        Assert.Equal(SKColors.Blue, MiddleOf("box#blue"));
    }

    /// <summary>
    /// Every shape fills the whole picture, so a shape left in the wrong layer would hide the
    /// expected colour. Red in "front" proves that the leaf inside it was taken out, and blue in
    /// "rest" that the black cast on top was left out.
    /// </summary>
    [Fact]
    public void SceneIsSplitIntoLayersAroundItsLivingFigures()
    {
        Write("pictures/scene.svg", Svg("""
            <rect width='20' height='20' fill='#0000FF'/>
            <g id='front'><rect width='20' height='20' fill='#FF0000'/><g id='leaf' data-pivot='4 6'><rect width='20' height='20' fill='#00FF00'/></g></g>
            <g id='cast'><rect width='20' height='20'/></g>
            """, "viewBox='0 0 20 20' data-parts='front leaf' data-living='cast'"));

        new PictureStep().Build(Context);

        Assert.Equal(SKColors.Blue, MiddleOf("scene#rest"));
        Assert.Equal(SKColors.Red, MiddleOf("scene#front"));
        Assert.Equal(new SKColor(0, 255, 0), MiddleOf("scene#leaf"));
    }

    /// <summary>
    /// The pictures for evening and night are coloured by such matrices. The renderer reads the last column wrongly, and the builder
    /// corrects that. If this test fails with a newer renderer, the correction may have to go.
    /// </summary>
    [Fact]
    public void LastColumnOfAColourMatrixIsAShareOfFullBrightness()
    {
        // The first four columns of the colour rows are zero, so only the last one counts: 0.4,
        // 0.2 and 0.6 of 255 are 102, 51 and 153. With sRGB the filter doesn't convert these
        // values.
        Write("pictures/shaded.svg", Svg("""
            <filter id='f' color-interpolation-filters='sRGB'><feColorMatrix values='0 0 0 0 0.4 0 0 0 0 0.2 0 0 0 0 0.6 0 0 0 1 0'/></filter>
            <rect width='20' height='20' filter='url(#f)'/>
            """));

        new PictureStep().Build(Context);

        Assert.Equal(new SKColor(102, 51, 153), MiddleOf("shaded"));
    }

    [Fact]
    public void IncompletePictureFileIsRefused()
    {
        Write("pictures/a/ball.svg", Svg("<circle cx='10' cy='10' r='9' fill='#FF0000'/>"));
        new PictureStep().Build(Context);
        using var run = new Run(new() { Content = Context.Built });
        // The closing chunk of a PNG takes 12 bytes, so cutting 30 also damages the chunk before
        // it.
        foreach (string page in Directory.GetFiles(Context.Built, "*.png", SearchOption.AllDirectories))
            File.WriteAllBytes(page, File.ReadAllBytes(page)[..^30]);
        Assert.Throws<InvalidDataException>(() => run.Get<Pictures>().Of("ball").StoredSizes[1].Page.Read());
    }

    [Theory]
    [InlineData("a/one.svg", "<use href='picture:bal'/>", "pictures/a/one.svg:1: error: there is no picture 'bal'; did you mean 'ball'?")]
    [InlineData("a/one.svg", "<use href='picture:one'/>", "pictures/a/one.svg:1: error: the picture 'one' places itself, by way of one")]
    [InlineData("a/one.svg", "<g>\n<rect></g>", "pictures/a/one.svg:2: error: The 'rect' start tag")]
    [InlineData("a/one.svg", "<rect width='9' height='9'/>\n<text>Play</text>", "pictures/a/one.svg:2: error: a drawing holds no text")]
    [InlineData("a/one.svg", "<use href='icon:star'/>", "pictures/a/one.svg:1: error: 'icon:star' can't be placed")]
    [InlineData("a/one.svg", "<g/>", "pictures/a/one.svg:1: error: nothing of 'one' is to be seen")]
    [InlineData("z/ball.svg", "<rect width='9' height='9'/>",
        "pictures/z/ball.svg:1: error: a second picture is called 'ball', beside pictures/a/ball.svg")]
    public void MistakeIsReportedWithItsPlace(string file, string inside, string message)
    {
        Write("pictures/a/ball.svg", Svg("<rect width='10' height='10'/>"));
        Write($"pictures/{file}", Svg(inside));

        new PictureStep().Build(Context);

        Assert.StartsWith(message, Assert.Single(Context.Mistakes));
    }
}
