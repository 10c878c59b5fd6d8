using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Host.Ui;

public class LayoutTests
{
    sealed class Sheet(Func<Component> build) : View
    {
        protected override Component Build() => build();
    }

    static Run NewRun(bool rightToLeft = false, int width = 1920, int height = 1080)
    {
        var run = new Run(new() { Strict = true });
        run.Get<Reading>().RightToLeft = rightToLeft;
        run.Get<Screen>().Resize(new(width, height));
        return run;
    }

    static Canvas CanvasOf(Run run) => Canvas.InFrontOf(new SceneObject("camera", run.Root).Add<Camera>());

    static Component Box(string name, float width, float height) => Plate(SKColors.Red).Size(width, height).Named(name);

    /// <summary>Where parts lie: left, top, width and height in pixels of the canvas.</summary>
    static string Places(Canvas canvas, params string[] names)
    {
        canvas.Lay();
        return string.Join("; ", names.Select(name =>
        {
            var seat = canvas.Object.FindAllBelow<Seat>().Single(s => s.Object.Name == name);
            var middle = canvas.Object.ToLocal(seat.Object.WorldPosition);
            var corner = canvas.Size / 2 + new Vector2(middle.X, -middle.Y) - seat.Size / 2;
            return FormattableString.Invariant($"{name} {corner.X:0},{corner.Y:0} {seat.Size.X:0}x{seat.Size.Y:0}");
        }));
    }

    [Theory]
    [InlineData(false, "a 0,490 100x100; b 110,490 1650x100; c 1770,490 150x100")]
    [InlineData(true, "a 1820,490 100x100; b 160,490 1650x100; c 0,490 150x100")]
    public void ARowBeginsWhereReadingBegins(bool rightToLeft, string places)
    {
        using var run = NewRun(rightToLeft);
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        canvas.Open(new Sheet(() => Row(10, Box("a", 100, 100), Box("b", 1, 100).Grow(), Box("c", 150, 100)).Fill()));
        Assert.Equal(places, Places(canvas, "a", "b", "c"));
    }

    [Theory]
    [InlineData(false, "badge 1780,20 40x40; panel 860,460 200x160; top 880,480 160x50; low 960,550 80x50")]
    [InlineData(true, "badge 100,20 40x40; panel 860,460 200x160; top 880,480 160x50; low 880,550 80x50")]
    public void PinnedPartsAndSidesAreMirrored(bool rightToLeft, string places)
    {
        using var run = NewRun(rightToLeft);
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        canvas.Open(new Sheet(() => Layers(
            Column(20, Box("top", 160, 50), Box("low", 80, 50).To(Side.End)).Pad(20, 20).On(SKColors.White).Named("panel"),
            Box("badge", 40, 40).At(1, 0, -100, 20)).Fill()));
        Assert.Equal(places, Places(canvas, "badge", "panel", "top", "low"));
    }

    [Theory]
    [InlineData(1920, 1080, 1920, 1080)]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1024, 768, 1920, 1440)]
    public void TheCanvasAlwaysHoldsTheWholeReferenceScreen(int width, int height, float canvasWidth, float canvasHeight)
    {
        using var run = NewRun(width: width, height: height);
        Assert.Equal(new(canvasWidth, canvasHeight), CanvasOf(run).Size);
    }

    [Fact]
    public void HiddenPartsLeaveNoGapAndMotionKeepsItsOffset()
    {
        using var run = NewRun();
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        Component? hidden = null, moved = null;
        canvas.Open(new Sheet(() => Column(20, Box("a", 100, 100), hidden = Box("b", 100, 100), moved = Box("c", 100, 100))));
        Assert.Equal("a 910,370 100x100; c 910,610 100x100", Places(canvas, "a", "c"));
        hidden!.Object.Active = false;
        moved!.Slide(new(30, 5), .1);
        run.Play(seconds: .2);
        Assert.Equal("a 910,430 100x100; c 940,555 100x100", Places(canvas, "a", "c"));
    }

    [Fact]
    public void LongTextsBreakInsideTheirBox()
    {
        using var run = NewRun();
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        Label? words = null;
        canvas.Open(new Sheet(() => Row(20, Box("icon", 100, 100), words = Text("Have some tea, hearts come back by themselves.").Grow()).Wide(400)));
        canvas.Lay();
        Assert.True(words!.LineCount > 1);
        Assert.InRange(words.Words.X, 100, 280);
    }

    [Fact]
    public void APartThatWasPlacedNowhereIsToldByName()
    {
        using var run = NewRun();
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        canvas.Open(new Sheet(() =>
        {
            Box("lost", 10, 10);
            return Text("found");
        }));
        Assert.Contains("'lost'", Assert.Throws<InvalidOperationException>(canvas.Lay).Message);
    }

    [Fact]
    public void AViewIsBuiltWithWhatItsMakerSetAndTakesInMoreLater()
    {
        using var run = NewRun();
        using var here = run.Enter();
        var canvas = CanvasOf(run);
        string words = "";
        ColumnBox? column = null;
        var view = canvas.Open(new Sheet(() => column = Column(0, Box(words, 10, 10))));
        words = "set";
        Assert.Equal("set 955,535 10x10", Places(canvas, "set"));
        column!.Add(() => [Box("more", 10, 10)]);
        Assert.Equal("set 955,530 10x10; more 955,540 10x10", Places(canvas, "set", "more"));
        words = "anew";
        view.Rebuild();
        Assert.Equal("anew 955,535 10x10", Places(canvas, "anew"));
    }
}
