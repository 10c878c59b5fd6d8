using System.Numerics;
using SkiaSharp;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Host.Ui;

public sealed class LayoutTests : InsideRun
{
    readonly Canvas canvas;

    public LayoutTests() => canvas = Canvas.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());

    View Show(Func<Component> build, bool rightToLeft = false)
    {
        Run.Get<Reading>().RightToLeft = rightToLeft;
        return canvas.Open(new PlainView(build));
    }

    static Component Box(string name, float width, float height) => Plate(SKColors.Red).Size(width, height).Named(name);

    /// <summary>Where parts lie: left, top, width and height in pixels of the canvas.</summary>
    string Places(params string[] names)
    {
        canvas.LayOut();
        return string.Join("; ", names.Select(name =>
        {
            var layout = canvas.Object.FindAllBelow<PartLayout>().Single(s => s.Object.Name == name);
            var middle = canvas.Object.ToLocal(layout.Object.WorldPosition);
            var corner = canvas.Size / 2 + new Vector2(middle.X, -middle.Y) - layout.Size / 2;
            return FormattableString.Invariant($"{name} {corner.X:0},{corner.Y:0} {layout.Size.X:0}x{layout.Size.Y:0}");
        }));
    }

    [Theory]
    [InlineData(false, "a 0,490 100x100; b 110,490 1650x100; c 1770,490 150x100")]
    [InlineData(true, "a 1820,490 100x100; b 160,490 1650x100; c 0,490 150x100")]
    public void RowStartsOnTheSideWhereReadingStarts(bool rightToLeft, string places)
    {
        Show(() => Row(10, Box("a", 100, 100), Box("b", 1, 100).Grow(), Box("c", 150, 100)).Fill(), rightToLeft);
        Assert.Equal(places, Places("a", "b", "c"));
    }

    [Theory]
    [InlineData(false, "badge 1780,20 40x40; panel 860,460 200x160; top 880,480 160x50; low 960,550 80x50")]
    [InlineData(true, "badge 100,20 40x40; panel 860,460 200x160; top 880,480 160x50; low 880,550 80x50")]
    public void PinnedPartsAndSidesAreMirrored(bool rightToLeft, string places)
    {
        Show(() => Layers(
            Column(20, Box("top", 160, 50), Box("low", 80, 50).To(Side.End)).Pad(20, 20).On(SKColors.White).Named("panel"),
            Box("badge", 40, 40).At(1, 0, -100, 20)).Fill(), rightToLeft);
        Assert.Equal(places, Places("badge", "panel", "top", "low"));
    }

    [Theory]
    [InlineData(1920, 1080, 1920, 1080)]
    [InlineData(1280, 720, 1920, 1080)]
    [InlineData(2560, 1080, 2560, 1080)]
    [InlineData(1024, 768, 1920, 1440)]
    public void CanvasIsNeverSmallerThanTheReferenceScreen(int width, int height, float canvasWidth, float canvasHeight)
    {
        Run.Get<Screen>().Resize(new(width, height));
        Assert.Equal(new(canvasWidth, canvasHeight), canvas.Size);
    }

    [Fact]
    public void HiddenPartsLeaveNoGapAndMovedPartsKeepTheirOffset()
    {
        Component? hidden = null, moved = null;
        Show(() => Column(20, Box("a", 100, 100), hidden = Box("b", 100, 100), moved = Box("c", 100, 100)));
        Assert.Equal("a 910,370 100x100; c 910,610 100x100", Places("a", "c"));
        hidden!.Object.Active = false;
        moved!.Slide(new(30, 5), .1);
        Run.Play(seconds: .2);
        Assert.Equal("a 910,430 100x100; c 940,555 100x100", Places("a", "c"));
    }

    [Fact]
    public void GridHasRoomForAllColumnsEvenIfPartsAreMissing()
    {
        Show(() => Grid(4, 10, Box("a", 100, 100), Box("b", 100, 100)));
        Assert.Equal("a 745,490 100x100; b 855,490 100x100", Places("a", "b"));
    }

    [Fact]
    public void LongTextsBreakInsideTheirBox()
    {
        Label? words = null;
        Show(() => Row(20, Box("icon", 100, 100), words = Text("Have some tea, hearts come back by themselves.").Grow()).Wide(400));
        canvas.LayOut();
        Assert.True(words!.LineCount > 1);
        Assert.InRange(words.TextSize.X, 100, 280);
    }

    [Fact]
    public void PartThatWasPlacedNowhereIsNamedInTheError()
    {
        Show(() =>
        {
            Box("lost", 10, 10);
            return Text("found");
        });
        Assert.Contains("'lost'", Assert.Throws<InvalidOperationException>(canvas.LayOut).Message);
    }

    [Fact]
    public void ViewIsBuiltAtItsFirstLayoutAndCanBeExtendedOrRebuilt()
    {
        string words = "";
        ColumnBox? column = null;
        var view = Show(() => column = Column(0, Box(words, 10, 10)));
        words = "set";
        Assert.Equal("set 955,535 10x10", Places("set"));
        column!.Add(() => [Box("more", 10, 10)]);
        Assert.Equal("set 955,530 10x10; more 955,540 10x10", Places("set", "more"));
        words = "anew";
        view.Rebuild();
        Assert.Equal("anew 955,535 10x10", Places("anew"));
    }
}
