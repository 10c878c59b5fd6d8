using Wemble.AdsAnalytics;
using Wemble.Level;
using Wemble.Tests.Level;
using Wemble.Ui;

namespace Wemble.Tests.AdsAnalytics;

/// <summary>
/// A video may open long after the game has stopped waiting for it. It still gives its reward, whatever the player is doing by then.
/// </summary>
public sealed class LateFilmTests : IDisposable
{
    readonly PlayedLevel played = new(number: 9);
    readonly ManualAdLibrary library = new();

    public LateFilmTests()
    {
        played.Run.Get<AdSdks>().Adivery = library;
        played.Run.Get<StandInAds>().SwitchesOf(AdvertiseServices.TAPSELL).StartFails = true;
        played.Run.OfferVideos();
    }

    public void Dispose() => played.Dispose();

    void TapWatchAndGetNoVideo()
    {
        played.Hand.Tap("watch");
        played.Run.Play(11);
        Assert.IsType<PurchaseFeedback>(played.Dialog);
        MainContainer.PopupManager.RemoveLastDialog();
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void LateVideoGivesMovesOrAHeartAfterALoss(bool hasGivenUp)
    {
        played.Lose();
        TapWatchAndGetNoVideo();
        if (hasGivenUp) CoreContainer.LevelLoss!.LoseLevelAndShowLevelStart();
        else CoreContainer.LevelLoss!.ContinueLevelAfterLose();
        played.Run.Play(1);
        played.Inventory.Heart = 2;
        int moves = played.Level.MoveCount;
        library.PlayFilm();
        Assert.Equal(hasGivenUp ? (3, moves) : (2, moves + 3), (played.Inventory.Heart, played.Level.MoveCount));
    }

    [Fact]
    public void LateVideoGivesItsBoosterBeforeALevel()
    {
        played.Lose();
        CoreContainer.LevelLoss!.LoseLevelAndShowLevelStart();
        played.Run.Play(1);
        int before = Boosters;
        TapWatchAndGetNoVideo();
        MainContainer.PopupManager.RemoveAllDialogs();
        played.Run.Play(1);
        library.PlayFilm();
        played.Run.Play(1);
        Assert.Equal((before + 1, null), (Boosters, played.Dialog));
    }

    /// <summary>
    /// Otherwise, a tool from a video lasts for one level, and the next level would take it away before the player could use it.
    /// </summary>
    [Fact]
    public void LateVideoGivesItsToolAlthoughTheLevelIsOver()
    {
        played.Start(12);
        played.Inventory.Trowel = 0;
        played.Run.Root.FindBelow<ToolSlot>()!.Hint();
        played.Hand.Tap("tool-trowel");
        played.Run.Play(11);
        MainContainer.PopupManager.RemoveAllDialogs();
        played.Win();
        played.Run.Play(1);
        library.PlayFilm();
        played.Start(12);
        Assert.Equal(1, played.Inventory.Trowel);
    }

    int Boosters => played.Inventory.Rocket + played.Inventory.Bomb + played.Inventory.Disco;
}
