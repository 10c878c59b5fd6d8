using Wemble.Events;
using Wemble.Level;
using Wemble.Meta;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class GeneralPopupTests
{
    [Theory]
    [InlineData("yes", "yes")]
    [InlineData("no", "no")]
    [InlineData("close", "closed")]
    public void AQuestionIsAnsweredOnce(string tapped, string told)
    {
        using var map = new MapScene();
        var answers = new List<string>();
        var popup = MapScene.Popups.ShowDialog<YesNoPopup>(YesNoPopup.Path);
        popup.SetConfig("Really?", () => answers.Add("yes"), () => answers.Add("no"), () => answers.Add("closed"),
            isYesButtonDangerous: true, YesNoMessageType.Warn, "Go", "Stay", "Leave");
        map.Run.Play(.5);
        Assert.False(map.Hand.TryTap(tapped));  // the player can't have read the question yet
        map.Run.Play(.6);
        map.Hand.Tap(tapped);
        map.Run.Play(.5);
        Assert.Equal([told], answers);
        Assert.Null(MapScene.Popups.Top);
    }

    [Fact]
    public void AQuestionMayAllowOnlyYes()
    {
        using var map = new MapScene();
        var popup = MapScene.Popups.ShowDialog<YesNoPopup>(YesNoPopup.Path);
        popup.SetConfig("Update?", null, null, null, isYesButtonDangerous: false, YesNoMessageType.Info, "Go", "Stay", "Update");
        popup.IsForcedToClickOnYes();
        map.Run.Play(.5);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Same(popup, MapScene.Popups.Top);
        map.Hand.Tap("yes");
        Assert.Null(MapScene.Popups.Top);
    }

    [Theory]
    [InlineData(true, "OK")]
    [InlineData(false, "close")]
    public void CallbackOfAMessageIsCalledAfterItHasClosed(bool hasButton, string tapped)
    {
        using var map = new MapScene();
        map.Run.Get<Localization>().Language = Localization.WembleEnglish;
        int told = 0;
        var popup = MapScene.Popups.ShowDialog<LogToUser>(LogToUser.Path);
        popup.Init("No video", hasButton, () => told += MapScene.Popups.Top == null ? 1 : 100);
        popup.EnableLoading("Looking");
        map.Run.Play(1.1);
        Assert.True(map.Hand.Sees("Looking . ."));
        map.Hand.Tap(tapped);
        map.Run.Play(1);
        Assert.Equal(1, told);
    }

    [Fact]
    public void LoadingDialogIgnoresTheBackKeyAndReportsOneTap()
    {
        using var map = new MapScene();
        int taps = 0;
        MapScene.Popups.ShowDialog<LoadingPopup>(LoadingPopup.Path).AddOnClickListener(() => taps++);
        map.Run.Play(.5);
        map.Hand.Tap(PlainTerms.Loading);
        map.Hand.Tap(PlainTerms.Loading);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        Assert.Equal((1, true), (taps, MapScene.Popups.IsAnyDialogActive()));
    }

    [Fact]
    public void RatingCanBeSentOnlyAfterStarsAreChosen()
    {
        using var map = new MapScene();
        var popup = MapScene.Popups.ShowDialog<RateUsPopup>(RateUsPopup.Path);
        map.Run.Play(2);
        map.Hand.Tap("send");
        map.Hand.Tap("star-3");
        map.Run.Play(.7);
        Assert.Equal([1, 1, 1, 0, 0], popup.Object.FindAllBelow<Sprite>().Where(s => s.Picture?.Name == "star").Select(s => s.Alpha));
        map.Hand.Tap("send");
        map.Run.Play(.5);
        Assert.Null(MapScene.Popups.Top);
    }

    [Fact]
    public void DuringALessonTooFewStarsLeadOnlyToTheNextLevel()
    {
        using var map = new MapScene();
        MapScene.Popups.ShowDialog<NotEnoughStarPopup>(NotEnoughStarPopup.Path).IsFromTutorial(true);
        map.Run.Play(.5);
        map.Hand.Key(EditKey.Back);
        map.Run.Play(.5);
        map.Hand.Tap("go on");
        Assert.True(Assert.IsType<LevelStartPanelManager>(MapScene.Popups.Top).IsFromTutorial);
    }

    [Theory]
    [InlineData(0, "7 days")]
    [InlineData(1, "23:00:0")]
    [InlineData(null, null)]
    public void HotStreakDialogShowsWhenTheStreakIsReset(int? inDays, string? shown)
    {
        using var map = new MapScene(TranslationUtil.SetEnglish);
        var clock = map.Run.Clock;
        clock.Shift(TimeSpan.FromHours(25) - TimeSpan.FromSeconds(5) - clock.Now.TimeOfDay);
        HotStreakPref.IsActive = true;
        HotStreakModelV2.Current.ResetHotStreakOnTheseDays = inDays is { } days ? [clock.Now.AddDays(days).DayOfWeek] : [];
        var popup = MapScene.Popups.ShowDialog<InfoHotStreakPopup>(InfoHotStreakPopup.Path);
        map.Run.Play(.5);
        if (shown == null) Assert.Null(popup.Object.FindBelow<Counter>());
        else Assert.StartsWith(shown, popup.Object.FindBelow<Counter>()!.Number.Text);
        map.Hand.Tap("play-now");
        Assert.IsType<LevelStartPanelManager>(MapScene.Popups.Top);
    }

    [Fact]
    public void SunflowerCountdownStopsAtZero()
    {
        using var map = new MapScene(TranslationUtil.SetEnglish);
        var stored = map.Run.Get<Prefs>().Encrypted;
        stored.Set("event_sunflower_active", 1);
        stored.Set("event_sunflower_finished_time", map.Run.Clock.Utc.AddHours(29));
        var popup = MapScene.Popups.ShowDialog<InfoSunflowerPopup>(InfoSunflowerPopup.Path);
        foreach (var (hours, shown) in (ReadOnlySpan<(int, string)>)[(0, "2 days"), (27, "01:59:5"), (3, "00:00:00")])
        {
            map.Run.Clock.Shift(TimeSpan.FromHours(hours));
            map.Run.Play(.6);
            Assert.StartsWith(shown, popup.Object.FindBelow<Counter>()!.Number.Text);
        }
    }

    [Fact]
    public void FeedbackCallsBackBeforeAndAfterItCloses()
    {
        using var map = new MapScene();
        var told = new List<string>();
        var popup = MapScene.Popups.ShowDialog<PurchaseFeedback>(PurchaseFeedback.Path);
        popup.Config(PurchaseFeedback.Failure, "Something went wrong");
        popup.OnCloseClicked = () => told.Add($"before, {MapScene.Popups.IsAnyDialogActive()}");
        popup.OnAfterCloseClicked = () => told.Add($"after, {MapScene.Popups.IsAnyDialogActive()}");
        map.Run.Play(.5);
        map.Hand.Tap("close");
        Assert.Equal(["before, True", "after, False"], told);
    }
}
