using Wemble.Board;
using Wemble.Level;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LossTests
{
    static string Describe(ContinueOffer offer) =>
        $"{(offer.IsFirstLoss ? "first" : "later")}: {offer.Price} {string.Join('+', offer.Boosters)} x{offer.BoosterCount}";

    [Fact]
    public void EachPaidContinueCostsMoreAndBringsMore()
    {
        using var played = new PlayedLevel();
        played.Inventory.CurrentCoin = 100_000;
        var seen = new List<string>();
        for (int turn = 1; turn <= 6; turn++)
        {
            played.Lose();
            seen.Add(Describe(CoreContainer.LevelLoss!.Offer));
            played.Hand.Tap("continue");
            played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
            Assert.Equal(5, played.Level.MoveCount);
        }
        Assert.Equal(
            ["first: 900  x1", "later: 1400 Rocket x1", "later: 1900 Rocket+Bomb x1", "later: 2400 Rocket+Bomb+DiscoBall x1",
                "later: 2900 Rocket+Bomb+DiscoBall x2", "later: 3400 Rocket+Bomb+DiscoBall x3"],
            seen);
        Assert.Equal(100_000 - 900 - 1400 - 1900 - 2400 - 2900 - 3400, played.Inventory.CurrentCoin);
    }

    [Fact]
    public void BoostersOfAPaidContinueArePlacedAndTheExactPriceIsEnough()
    {
        using var played = new PlayedLevel(number: 0);
        played.Start(5, withLesson: false);
        int Count(ItemType kind) => played.Level.Grid.Cells.Count(cell => cell.CurrentItem?.ItemType == kind);
        var (rockets, bombs) = (Count(ItemType.Rocket), Count(ItemType.Bomb));
        played.Inventory.CurrentCoin = 900 + 1400 + 1900;
        for (int turn = 1; turn <= 3; turn++)
        {
            played.Lose();
            played.Hand.Tap("continue");
            played.Run.Play(3);
        }
        Assert.Equal((rockets + 2, bombs + 1, 0), (Count(ItemType.Rocket), Count(ItemType.Bomb), played.Inventory.CurrentCoin));
    }

    [Fact]
    public void SeasonPassCardGivesFiveMovesOnceAndOnlyAfterTheFirstLoss()
    {
        using var played = new PlayedLevel();
        (MainContainer.SeasonPassContainer.IsCurrentlyActivated, SeasonPassPref.FiveExtraMoveTutorialShown) = (true, true);
        played.Inventory.Booster5ExtraMoves = 2;
        played.Lose();
        played.Hand.Tap("use card");
        played.Hand.TryTap("use card");
        played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
        Assert.Equal((5, 1), (played.Level.MoveCount, played.Inventory.Booster5ExtraMoves));
        played.Lose();
        Assert.False(played.Hand.TryTap("use card"));
    }

    [Fact]
    public void ContinueForAVideoChangesNeitherThePriceNorTheBoosters()
    {
        using var played = new PlayedLevel();
        played.Run.OfferVideos();
        played.Lose();
        var music = played.Run.Get<Music>().Of(TuneChoice.ForLevel(played.Level.CurrentLevelData));
        played.Until(() => music.Volume < .5f);  // beside the dialog it is low
        played.Hand.Tap("watch");
        played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
        Assert.Equal(3, played.Level.MoveCount);
        played.Until(() => music.Volume == 1);

        played.Lose();
        Assert.Equal("later: 900  x1", Describe(CoreContainer.LevelLoss!.Offer));
        Assert.Throws<InvalidOperationException>(() => played.Hand.Tap("watch"));
    }

    [Fact]
    public void WithoutEnoughCoinsTheShopOpensAndTheOfferStays()
    {
        using var played = new PlayedLevel();
        played.Inventory.CurrentCoin = 899;
        played.Lose();
        played.Hand.Tap("continue");
        Assert.IsType<Wemble.Shop.ShopBundlePopup>(played.Dialog);
        played.Dialog.CloseSelf();
        played.Until(() => played.Dialog is LosePopup);
        Assert.Equal(899, played.Inventory.CurrentCoin);
    }

    [Theory]
    [InlineData(3, 0)]
    [InlineData(4, 1)]
    [InlineData(4, 0, 30)]
    public void GivingUpCostsAHeartFromLevelFourOnAndOffersTheLevelAgain(int number, int hearts, int endlessMinutes = 0)
    {
        using var played = new PlayedLevel(number);
        if (endlessMinutes > 0) played.Inventory.AddInfinityTime(endlessMinutes);
        played.Lose();
        played.Hand.Tap("close");
        played.Run.Step();
        Assert.Equal(hearts > 0, played.Hand.Sees(LocalizationTerms.Core.Popup.LevelLose.YouLostHeart));
        played.Until(() => played.Dialog is LevelStartPanelManager);
        Assert.Equal(5 - hearts, played.Inventory.Heart);

        played.Run.Play(.5);
        played.Hand.Tap("play");
        var lost = played.Level;
        played.Until(() => CoreContainer.LevelManager is { } now && now != lost);
        Assert.Equal((number, LevelOutcome.Playing), (played.Level.CurrentLevelData.LevelNumber, played.Level.Outcome));
    }

    [Fact]
    public void TryingAgainNeedsAHeartUnlessHeartsAreEndless()
    {
        using var played = new PlayedLevel();
        played.Inventory.Heart = 1;
        played.Lose();
        played.Hand.Tap("close");
        played.Until(() => played.Dialog is LevelStartPanelManager);
        played.Run.Play(.5);
        var lost = played.Level;
        int reports = played.Run.Get<EventJournal>().Events.Count;
        played.Hand.Tap("play");
        played.Run.Play(3);
        Assert.Equal(reports, played.Run.Get<EventJournal>().Events.Count);
        Assert.Equal((0, true, lost), (played.Inventory.Heart, played.Dialog is HeartPopup, played.Level));

        played.Dialog!.CloseSelf();
        played.Inventory.AddInfinityTime(30);
        played.Run.Play(.5);
        played.Hand.Tap("play");
        played.Until(() => CoreContainer.LevelManager is { } now && now != lost);
    }

    [Fact]
    public void LossesInARowBringMoreMovesUntilAWin()
    {
        using var played = new PlayedLevel();
        var logic = new InordinateExtraMoveLogic(new() { isActive = true, minimumAttemptsRequireToOffer = 3, moveAddedPerMoreAttempts = 2 },
            "Common");
        played.Run.OfferVideos();
        var offers = new List<(bool, int)>();
        for (int lost = 0; lost < 5; lost++, logic.RecordLose())
            offers.Add((logic.DoesUserConditionsMeetToGetAnOffer(), logic.GetOfferExtraMove()));
        Assert.Equal([(false, 0), (false, 0), (true, 0), (true, 2), (true, 4)], offers);

        played.Lose();
        Assert.True(played.Hand.Sees($"+ {Kit.Digits(5 + 6)}"));
        Assert.False(played.Hand.TryTap("watch"));
        played.Hand.Tap("continue");
        played.Until(() => played.Level.Outcome == LevelOutcome.Playing);
        Assert.Equal(5 + 6, played.Level.MoveCount);
        played.Win();
        Assert.False(logic.DoesUserConditionsMeetToGetAnOffer());
    }
}
