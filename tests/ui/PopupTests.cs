using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Tests.Ui;

public class PopupTests
{
    /// <summary>A simple dialog with a text, which writes down what happens to it.</summary>
    class Note : BasePopup
    {
        public string Words = "not set";
        public List<string> Diary = [];
        public Action Tapped = () => { };
        protected override Component Build() => Text(Words).Tap(() => Tapped());
        public override void OnClosed() => Diary.Add($"{Words} closed");
        public override void OnTopPanelRemoved() => Diary.Add($"{Words} on top again");
        public override void OnPanelShownInTop() => Diary.Add($"{Words} covered");
    }

    sealed class Stubborn : Note
    {
        public override bool CanHandleBackButton() => false;
    }

    sealed class Map : Component, IDialogScene
    {
        public int BackKeys, EmptyQueueCalls;
        public bool IsBackKeyLocked { get; set; }
        public bool IsShowingPopup { get; private set; }
        public void OnDialogOpenedOrClosed(bool hasOpened) => IsShowingPopup = hasOpened;
        public void OnPopupQueueEmpty() => EmptyQueueCalls++;
        public void OnBackKeyWithoutDialog() => BackKeys++;
    }

    sealed class Stage : InsideRun
    {
        public readonly Map Map;
        public readonly List<string> Diary = [];

        public Stage()
        {
            Run.Get<Templates>().Register("popups/note", o => o.Add(new Note()));
            Run.Get<Templates>().Register("popups/stubborn", o => o.Add(new Stubborn()));
            Run.Get<Templates>().Register("popups/empty", _ => { });
            var scene = new SceneObject("map", Run.Root);
            Map = scene.Add<Map>();
            var camera = new SceneObject("camera", scene).Add<Camera>();
            Canvas.InFrontOf(camera).Object.Add<PopupManager>();
        }

        public PopupManager Popups => MainContainer.PopupManager;

        public Note Show(string words, string path = "popups/note")
        {
            var note = Popups.ShowDialog<Note>(path);
            note.Words = words;
            note.Diary = Diary;
            return note;
        }

        public string Open => string.Join(" ", Popups.Object.FindAllBelow<Note>().Select(n => n.Words));
    }

    [Fact]
    public void RequestsWaitForTheirTurnAndForcedOnesGoFirst()
    {
        using var stage = new Stage();
        stage.Show("A");
        stage.Popups.RequestPopup(() => stage.Show("B"));
        stage.Popups.RequestPopup(() => stage.Show("C"));
        stage.Popups.RequestPopupForced(() => stage.Show("D"));
        Assert.Equal(3, stage.Popups.CurrentDialogCount());
        var seen = new List<string> { stage.Open };
        for (int i = 0; i < 4; i++)
        {
            stage.Popups.RemoveLastDialog();
            seen.Add(stage.Open);
        }
        Assert.Equal(["A", "D", "B", "C", ""], seen);
        Assert.Equal(1, stage.Map.EmptyQueueCalls);
        stage.Popups.RequestPopup(() => stage.Show("E"));
        Assert.Equal("E", stage.Open);
    }

    [Fact]
    public void RequestThatShowsNothingDoesNotBlockTheQueue()
    {
        using var stage = new Stage();
        stage.Show("A");
        stage.Popups.RequestPopup(() => { });
        stage.Popups.RequestPopup(() => stage.Show("B"));
        stage.Popups.RequestPopup(() => { });
        stage.Popups.RemoveLastDialog();
        Assert.Equal("B", stage.Open);
        stage.Popups.RemoveLastDialog();
        Assert.Equal(1, stage.Map.EmptyQueueCalls);
        stage.Popups.RequestPopup(() => stage.Show("C"));
        Assert.Equal("C", stage.Open);
    }

    [Fact]
    public void RequestWaitsWhenADialogBelowTheTopOneCloses()
    {
        using var stage = new Stage();
        var first = stage.Show("A");
        stage.Popups.RequestPopup(() => stage.Show("C"));
        stage.Show("B");
        stage.Popups.RemoveDialog(first);
        Assert.Equal("B", stage.Open);
        stage.Popups.RemoveLastDialog();
        Assert.Equal("C", stage.Open);
    }

    [Theory]
    [InlineData(false, "B")]
    [InlineData(true, "A B")]
    public void DialogPausesTheQueueUntilItClosesOrResumesIt(bool isResumed, string openAtTheEnd)
    {
        using var stage = new Stage();
        var dialog = stage.Show("A");
        stage.Popups.PausePopupQueue(dialog);
        stage.Show("over A");
        stage.Popups.RemoveLastDialog();
        stage.Popups.RequestPopup(() => stage.Show("B"));
        Assert.Equal("A", stage.Open);
        if (isResumed)
        {
            stage.Popups.ResumePopupQueue(dialog);
            stage.Show("over A");
        }
        stage.Popups.RemoveLastDialog();
        Assert.Equal(openAtTheEnd, stage.Open);
    }

    [Fact]
    public void DialogClosesItselfOnceEvenBelowAnotherDialog()
    {
        using var stage = new Stage();
        var first = stage.Show("first");
        int told = 0;
        first.OnClose = () => told++;
        stage.Show("second");
        first.CloseSelf();
        stage.Run.Play(seconds: .1);
        first.CloseSelf();
        stage.Run.Play(seconds: .05);
        Assert.Equal("first second", stage.Open);
        stage.Run.Play(seconds: .1);
        Assert.Equal("second", stage.Open);
        Assert.Equal(1, told);
        Assert.Equal(["first covered", "first closed"], stage.Diary);
    }

    [Fact]
    public void BackKeyClosesOnlyTheTopDialogUnlessItIsLocked()
    {
        using var stage = new Stage();
        stage.Show("first");
        stage.Show("second");
        stage.Popups.IncreaseBackLocker();
        stage.Popups.IncreaseBackLocker();
        stage.Popups.DecreaseBackLocker();
        Press();
        Assert.Equal("first second", stage.Open);
        stage.Popups.DecreaseBackLocker();
        Press();
        Assert.Equal("first", stage.Open);
        Press();
        Press();
        Assert.Equal(("", 1), (stage.Open, stage.Map.BackKeys));
        stage.Show("third", "popups/stubborn");
        Press();
        Assert.Equal(("third", 1), (stage.Open, stage.Map.BackKeys));

        void Press()
        {
            stage.Hand.Key(EditKey.Back);
            stage.Run.Play(seconds: .3);
        }
    }

    [Fact]
    public void ATemplateWithoutADialogThrowsAndDoesNotBlockTheQueue()
    {
        using var stage = new Stage();
        Assert.Throws<ArgumentException>(() => stage.Popups.ShowDialog<Note>("popups/empty"));
        Assert.Throws<ArgumentException>(() => stage.Popups.ShowDialog<Note>("popups/nowhere"));
        stage.Popups.RequestPopup(() => stage.Show("A"));
        Assert.Equal("A", stage.Open);
    }

    [Fact]
    public void TapOnADialogThatHasJustOpenedBuysNothing()
    {
        using var stage = new Stage();
        int bought = 0;
        stage.Show("first");
        stage.Popups.RequestPopup(() => stage.Show("Buy").Tapped = () => bought++);
        stage.Run.Play(seconds: .5);
        var place = stage.Hand.PlaceOf("first");
        stage.Popups.RemoveLastDialog();  // opens the next one in the same place
        stage.Run.Play(seconds: .2);
        stage.Hand.TapAt(place);
        Assert.Equal(0, bought);
        stage.Run.Play(seconds: .2);
        stage.Hand.TapAt(place);
        Assert.Equal(1, bought);
    }

    [Fact]
    public void DialogThatWasHiddenJustAfterItOpenedCanBeTappedLater()
    {
        using var stage = new Stage();
        int taps = 0;
        var note = stage.Show("Buy");
        note.Tapped = () => taps++;
        stage.Run.Play(seconds: .1);
        note.HideSelf();
        stage.Run.Play(seconds: .5);
        note.ShowSelf();
        stage.Hand.Tap("Buy");
        Assert.Equal(1, taps);
    }

    [Fact]
    public void AClosingDialogTakesNoMoreTaps()
    {
        using var stage = new Stage();
        int bought = 0;
        var note = stage.Show("Buy");
        note.Tapped = () =>
        {
            bought++;
            note.CloseSelf();
        };
        stage.Run.Play(seconds: .5);
        stage.Hand.Tap("Buy");
        stage.Run.Step();
        Assert.Throws<InvalidOperationException>(() => stage.Hand.Tap("Buy"));
        Assert.Equal(1, bought);
    }

    [Fact]
    public void DialogBlocksTapsOnWhatIsBehindIt()
    {
        using var stage = new Stage();
        var tile = new SceneObject("tile", stage.Map.Object);
        int taps = 0;
        tile.Add<TapArea>().Tapped += () => taps++;
        stage.Hand.Tap("tile");
        stage.Show("dialog");
        stage.Run.Play(seconds: .5);
        Assert.Throws<InvalidOperationException>(() => stage.Hand.Tap("tile"));
        Assert.True(stage.Hand.Sees("dialog"));
        Assert.Equal(1, taps);
    }
}
