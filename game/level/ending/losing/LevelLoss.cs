using System.Collections.Immutable;
using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>What follows when the moves run out: a look back at the board, the offers to go on, and giving up.</summary>
public sealed class LevelLoss(LevelParts parts, LevelReports reports) : Component
{
    // On the board after a paid continue: one kind more with each turn, then more of each.
    static readonly ImmutableArray<ItemType> gifts = [ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall];

    readonly LevelManager level = parts.Level;
    InordinateExtraMoveLogic moreMoves = null!;
    int turns, price;
    bool hasContinuedForFree;

    /// <summary>Of the last loss.</summary>
    public ContinueOffer Offer { get; private set; } = null!;

    static GameEconomyConfig Economy => MainContainer.GameEconomyConfig;
    int LevelNumber => level.CurrentLevelData.LevelNumber;

    protected override void Created()
    {
        CoreContainer.LevelLoss = this;
        price = Economy.BaseCoinInLose;
        moreMoves = new(InordinateExtraMoveConfig.Current, level.IsTournamentMode() ? "Tournament" : "Common");
    }

    protected override void Enabled()
    {
        level.Lost += ShowLoseGame;
        level.Won += moreMoves.ResetRecord;
        level.GivenUp += CountLoss;
    }

    protected override void Disabled()
    {
        level.Lost -= ShowLoseGame;
        level.Won -= moreMoves.ResetRecord;
        level.GivenUp -= CountLoss;
    }

    void CountLoss()
    {
        level.Stakes.GivenUp.Tell();
        moreMoves.RecordLose();
        LevelStartHintManager.IncreaseLoseLevel(LevelNumber);
    }

    void ShowLoseGame()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationLose);
        if (!hasContinuedForFree) turns++;
        bool hasMoreMoves = moreMoves.DoesUserConditionsMeetToGetAnOffer();
        Offer = new(price, Economy.MoveAddedInLose + (hasMoreMoves ? moreMoves.GetOfferExtraMove() : 0))
        {
            Turn = hasContinuedForFree ? turns + 1 : turns,
            HasMoreMoves = hasMoreMoves,
            Boosters = [.. gifts.Take(turns - 1)],
            BoosterCount = Math.Max(1, turns - gifts.Length),
        };
        hasContinuedForFree = false;
        Begin(LoseAnimation());
    }

    IEnumerator<Wait> LoseAnimation()
    {
        parts.ClosePanels();
        parts.Grid.SelectTool(null);  // or the first tap after a continue would spend it
        parts.ShowHud(false);
        yield return Wait.For(StepBack(true));
        MainContainer.PopupManager.ShowDialog<LosePopup>(LosePopup.Path).Config(level, Offer);
    }

    Tween StepBack(bool away) => parts.Camera.Object.Find<LevelCamera>()!.StepBack(away);

    /// <summary>For the offer's price, which the caller has made sure of.</summary>
    public void ContinueLevelAfterLose()
    {
        GoOn(Offer.Moves);
        MainContainer.MetaInventory.CurrentCoin -= Offer.Price;
        parts.Grid.Placement.AddLoseBoosterItems(Offer.Boosters, Offer.BoosterCount);
        reports.Bought(Offer);
        price += Economy.CoinAddedInEachRound;
    }

    /// <summary>After a film or with a card: neither the price nor the boosters rise.</summary>
    public void ContinueLevelAfterLoseForAdvertiseCase(int addedMoveInLose)
    {
        GoOn(addedMoveInLose);
        hasContinuedForFree = true;
    }

    void GoOn(int moves)
    {
        reports.Continued();
        StepBack(false);
        parts.ShowHud(true);
        MainContainer.PopupManager.RemoveAllDialogs();
        level.Continue();
        level.MoveCount += moves;
        parts.Root.FindBelow<PowerupHintManager>()?.ResetHintShown();
        parts.Root.FindBelow<LevelCharacter>()?.HappyExpression(force: true);
    }

    /// <summary>The player has given up: the loss counts, and the same level is offered again.</summary>
    public void LoseLevelAndShowLevelStart()
    {
        reports.GaveUp();
        level.GiveUp();
        MainContainer.PopupManager.RemoveAllDialogs();
        ShowLevelStart();
    }

    void ShowLevelStart()
    {
        var panel = MainContainer.PopupManager.ShowDialog<LevelStartPanelManager>(LevelStartPanelManager.Path);
        if (level.Stakes.Contest.Ask().FirstOrDefault() is { } contest) contest.SetUpNextAttempt(panel);
        else panel.SetCurrentLevel(LevelNumber);
        panel.IsPlayedAgain = true;
        panel.OnPlay = PlayAgain;
        panel.OnClose = CoreContainer.LevelExit!.ExitLevel;
    }

    static void PlayAgain(LevelModel model, IReadOnlySet<ItemType> boosters)
    {
        CoreContainer.GameLevelController.SetChosenBoosters(boosters);
        CoreContainer.GameLevelController.LoadedLevelNumber = model.levelNumber;
        CoreContainer.LevelExit!.ResetLevel();
    }
}
