using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Tests.Ui;

public class KitTests
{
    sealed class Stage : InsideRun
    {
        public readonly Canvas Canvas;

        public Stage(Func<Component> build, bool rightToLeft = false)
        {
            Run.Get<Reading>().RightToLeft = rightToLeft;
            Theme.Apply(Run);
            Canvas = Canvas.InFrontOf(new SceneObject("camera", Run.Root).Add<Camera>());
            Canvas.Open(new PlainView(build));
            Run.Play(seconds: .1);
        }
    }

    [Theory]
    [InlineData("Hearts")]
    [InlineData("Do you really want to leave this level now?")]
    public void ATitleDoesNotOverlapTheCloseButton(string title)
    {
        Component? panel = null;
        using var stage = new Stage(() => panel = Panel(Look.Normal, title, () => { }, Text("Words")));
        float plaque = WidthOf("plaque"), cross = WidthOf("close");
        Assert.InRange(plaque / 2, 1, panel!.Layout().Size.X / 2 + 18 - cross);

        float WidthOf(string name) => panel!.Object.FindAllBelow<PartLayout>().First(layout => layout.Object.Name == name).Size.X;
    }

    [Fact]
    public void AButtonThatCannotBeUsedStaysButDoesNothing()
    {
        int taps = 0;
        Button? button = null;
        using var stage = new Stage(() => button = Button("Play", () => taps++));
        stage.Hand.Tap("Play");
        button!.Usable = false;
        stage.Hand.Tap("Play");
        Assert.True(stage.Hand.Sees("Play"));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void AHeldButtonRepeatsAndClicksAtTheEnd()
    {
        int taps = 0;
        using var stage = new Stage(() =>
        {
            var button = Button("More", () => taps++);
            button.RepeatsWhileHeld = true;
            return button;
        });
        var touch = stage.Run.Get<Touch>();
        touch.Press(0, new(960, 540));
        stage.Run.Play(seconds: .5);
        Assert.Equal(4, taps);
        touch.Release(0, new(960, 540));
        stage.Run.Play(seconds: .5);
        Assert.Equal(5, taps);
    }

    [Theory]
    [InlineData(false, .75f)]
    [InlineData(true, .25f)]
    public void ASliderGrowsInTheDirectionOfReading(bool rightToLeft, float value)
    {
        Slider? slider = null;
        using var stage = new Stage(() => slider = Slider(664, .5f, _ => { }), rightToLeft);
        stage.Hand.Drag(new(960, 540), new(1110, 540));
        stage.Run.Get<Touch>().Press(0, new(1110, 540));
        stage.Run.Play(seconds: .1);
        Assert.Equal(value, slider!.Value, .01f);
    }

    [Fact]
    public void TogglesReportOnlyChangesByThePlayer()
    {
        var told = new List<bool>();
        Toggle? toggle = null;
        using var stage = new Stage(() => toggle = Toggle(true, told.Add));
        toggle!.SetWithoutNotify(false);
        Assert.Empty(told);
        stage.Hand.Tap("toggle");
        Assert.Equal([true], told);
    }

    [Fact]
    public void ATextFieldCanBeEdited()
    {
        string done = "";
        using var stage = new Stage(() => Field(600, "", "Your name", name => done = name));
        Assert.True(stage.Hand.Sees("Your name"));
        stage.Hand.Tap("field");
        stage.Hand.Type("Mina🌷x");
        stage.Hand.Key(EditKey.Backspace);
        stage.Hand.Key(EditKey.Backspace);
        stage.Hand.Key(EditKey.Home);
        stage.Hand.Type("A ");
        Assert.True(stage.Hand.Sees("A Mina"));
        stage.Hand.Key(EditKey.Enter);
        Assert.Equal("A Mina", done);
        stage.Hand.Tap("field");
        stage.Hand.Key(EditKey.Back);
        Assert.False(stage.Run.Get<Keys>().WentDown(EditKey.Back));
        stage.Hand.Type("not heard any more");
        Assert.False(stage.Hand.Sees("heard"));
    }

    [Fact]
    public void ALongListMakesOnlyTheRowsThatAreSeen()
    {
        int made = 0;
        RowList<int>? rows = null;
        using var stage = new Stage(() => rows = Rows(Enumerable.Range(0, 1000), 100, () =>
        {
            made++;
            var text = Text("");
            return new(text, i => text.Text = $"row {i}.");
        }).Size(600, 450));
        Assert.True(stage.Hand.Sees("row 0.") && stage.Hand.Sees("row 4.") && !stage.Hand.Sees("row 5."));
        stage.Hand.Drag(new(960, 700), new(960, 400));
        rows!.ScrollToItem(500);
        stage.Run.Play(seconds: .1);
        Assert.True(rows.IsFullyVisible(500) && stage.Hand.Sees("row 500.") && !stage.Hand.Sees("row 0."));
        Assert.InRange(made, 5, 7);
        rows.Replace(rows.Items.Where(i => i is < 10 or >= 990).ToList());
        stage.Run.Play(seconds: 1);
        Assert.True(rows.IsFullyVisible(19) && stage.Hand.Sees("row 999."));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ASidewaysListMovesByDragWheelAndKeys(bool rightToLeft)
    {
        RowList<int> list = null!;
        using var stage = new Stage(() => list = RowsSideways(Enumerable.Range(0, 100), 200, () =>
        {
            var text = Text("").Tap(() => { });
            return new(text, i => text.Text = $"cell {i}.");
        }).Wide(1000), rightToLeft);
        list.HasInertia = false;
        int onward = rightToLeft ? -1 : 1;
        Assert.Equal(960 - onward * 400, stage.Hand.PlaceOf("cell 0.").X, 1.0);

        var touch = stage.Run.Get<Touch>();
        touch.Press(0, new(960, 540));
        foreach (int far in (int[])[20, 320])
        {
            touch.Move(0, new(960 - onward * far, 540));
            stage.Run.Step();
        }
        touch.Cancel();
        stage.Run.Step();
        Assert.Equal(300, list.ScrollPosition, 1.0);
        stage.Hand.Wheel(new(960, 540), -2);
        Assert.Equal(520, list.ScrollPosition, 1.0);
        stage.Hand.Hold(rightToLeft ? EditKey.Left : EditKey.Right, seconds: 20);
        Assert.True(list.IsFullyVisible(99) && stage.Hand.Sees("cell 99."));

        new SceneObject("dialog", stage.Canvas.Object).Add<Shade>();
        stage.Hand.Hold(rightToLeft ? EditKey.Right : EditKey.Left, seconds: 1);
        Assert.Equal(list.MaxPosition, list.ScrollPosition);
    }

    [Fact]
    public void ALongPersianTextCanBeEditedAndItsKeysReachNobodyElse()
    {
        Field message = null!, password = null!;
        using var stage = new Stage(() => Column(20, message = Field(600, "", ""), password = Field(600, "", "")), rightToLeft: true);
        (message.MaxLetters, password.HidesLetters) = (200, true);
        var (keys, device) = (stage.Run.Get<Keys>(), stage.Run.Get<Device>());
        keys.Pressed += key => Assert.Fail($"{key} was heard");
        message.Activate();
        string words = string.Concat(Enumerable.Repeat("باغ گل‌ها ", 20));
        foreach (char letter in words + "زیادی") stage.Hand.Type($"{letter}");
        Assert.Equal(words, message.Text);
        stage.Hand.Key(EditKey.Home);
        stage.Hand.Key(EditKey.Left);
        stage.Hand.Key(EditKey.Backspace);
        stage.Hand.Type("ز");
        Assert.Equal("ز" + words[1..], message.Text);

        stage.Hand.Key(EditKey.Tab);
        stage.Hand.Type("secret");
        stage.Hand.Key(EditKey.Copy);
        stage.Hand.Key(EditKey.SelectAll);
        stage.Hand.Key(EditKey.Cut);
        stage.Hand.Hold(EditKey.W, seconds: .1);
        Assert.Equal(("secret", "", false, false), (password.Text, device.Clipboard, stage.Hand.Sees("secret"), message.IsActive));
    }

    [Fact]
    public void ExternalTextHasNoMarkupAndStaysInItsBox()
    {
        Label tagged = null!, plain = null!, endless = null!;
        using var stage = new Stage(() =>
            Column(0, tagged = ExternalText("<color=red>x</color>"), plain = ExternalText("x"),
                endless = ExternalText(new('W', 500), lines: 2).Wide(300)));
        Assert.True(tagged.TextSize.X > plain.TextSize.X * 10);
        Assert.Equal(2, endless.LineCount);
        Assert.InRange(endless.TextSize.X, 200, 300);
        Assert.Equal("ab c‌d", TextFromOthers.Clean("a\u202Eb\n\u2067c\0‌d"));
    }

    [Fact]
    public void CountdownCallsBackOnceWhenTimeIsUp()
    {
        int told = 0;
        using var stage =
            new Stage(() => Countdown(() => TimeSpan.FromSeconds(3 - Run.Current.Clock.Real), () => told++, left => $"{left.Ticks > 0}"));
        stage.Run.Play(seconds: 2);
        Assert.Equal((0, true), (told, stage.Hand.Sees("True")));
        stage.Run.Play(seconds: 5);
        Assert.Equal((1, true), (told, stage.Hand.Sees("False")));
    }

    [Theory]
    [InlineData(SpotlightClick.ClosesAnywhere, "other", "lesson")]
    [InlineData(SpotlightClick.ClosesOnTarget, "other", "")]
    [InlineData(SpotlightClick.ClosesOnTarget, "lit", "lesson")]
    [InlineData(SpotlightClick.GoesToTarget, "other", "")]
    [InlineData(SpotlightClick.GoesToTarget, "lit", "lit")]
    [InlineData(SpotlightClick.Ignored, "lit", "")]
    public void SpotlightClosesOnlyForTheRightClicks(SpotlightClick counts, string clicked, string expected)
    {
        string heard = "";
        Component lit = null!;
        using var stage = new Stage(() => Row(300, lit = Text("lit").Tap(() => heard += "lit"), Text("other").Tap(() => heard += "other")));
        var place = stage.Hand.PlaceOf(clicked);
        var lesson = Spotlight.Show(lit, "Look").Light(lit).SetClickMode(counts, () => heard += "lesson");
        TutorialUiItems.FadeInItemsWithAnimation(new(lesson), () => heard += "complete ");
        stage.Run.Play(seconds: .9);
        stage.Hand.TapAt(place);
        stage.Run.Play(seconds: .2);
        stage.Hand.TapAt(place);
        Assert.Equal("complete " + expected, heard);
        Assert.Equal(expected == "lesson", Spotlight.Shown == null);
        lit.Object.Destroy();
        stage.Run.Step();
        Assert.Null(Spotlight.Shown);
    }

    [Fact]
    public void OpenScreensChangeTheirLanguageAtOnce()
    {
        using var stage = new Stage(() => Text(Run.Current.Get<Reading>().RightToLeft ? "سلام" : "Hello"));
        Assert.True(stage.Hand.Sees("Hello"));
        stage.Run.Get<Reading>().RightToLeft = true;
        Assert.True(stage.Hand.Sees("سلام") && !stage.Hand.Sees("Hello"));
    }
}
