using System.Collections.Immutable;
using Wemble.AdsAnalytics;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>
/// Handles a lost level: opens the lose dialog with an offer to continue, and then either continues the level or counts it as lost.
/// </summary>
public sealed class LevelLoss(LevelParts parts, LevelReports reports) : Component
{
    /// <summary>The boosters that a paid continue puts on the board, in the order in which the offers include them.</summary>
    static readonly ImmutableArray<ItemType> boosterKinds = [ItemType.Rocket, ItemType.Bomb, ItemType.DiscoBall];

    readonly LevelManager level = parts.Level;
    InordinateExtraMoveLogic extraMoves = null!;

    /// <summary>How often the player has lost in this attempt. A loss after a free continue isn't counted.</summary>
    int countedLosses;

    int continuePrice;
    bool wasLastContinueFree;

    /// <summary>The offer of the last loss.</summary>
    public ContinueOffer Offer { get; private set; } = null!;

    static GameEconomyConfig Economy => MainContainer.GameEconomyConfig;
    int LevelNumber => level.CurrentLevelData.LevelNumber;

    protected override void Created()
    {
        CoreContainer.LevelLoss = this;
        continuePrice = Economy.BaseCoinInLose;
        extraMoves = new(InordinateExtraMoveConfig.Current, level.IsTournamentMode() ? "Tournament" : "Common");
    }

    protected override void Enabled()
    {
        level.Lost += ShowLoseGame;
        level.Won += extraMoves.ResetRecord;
        level.GivenUp += CountLoss;
    }

    protected override void Disabled()
    {
        level.Lost -= ShowLoseGame;
        level.Won -= extraMoves.ResetRecord;
        level.GivenUp -= CountLoss;
    }

    void CountLoss()
    {
        level.AttemptSockets.GivenUp.CallAll();
        extraMoves.RecordLose();  // after many losses in a row, a continue gives more moves
        LevelStartHintManager.IncreaseLoseLevel(LevelNumber);  // after three losses, the pre-level panel recommends boosters
    }

    void ShowLoseGame()
    {
        AnalyticsPref.SaveLastLocation(GameAnalytics.LocationLose);
        Offer = MakeOffer();
        wasLastContinueFree = false;  // until the player continues for free again
        Begin(LoseAnimation());
    }

    ContinueOffer MakeOffer()
    {
        bool isFirstLoss = countedLosses == 0;
        if (!wasLastContinueFree) countedLosses++;  // after a free continue, the same boosters are offered again
        bool isAfterManyLosses = extraMoves.DoesUserConditionsMeetToGetAnOffer();
        int additionalMoves = isAfterManyLosses ? extraMoves.GetOfferExtraMove() : 0;
        return new(continuePrice, Economy.MoveAddedInLose + additionalMoves)
        {
            IsFirstLoss = isFirstLoss,
            IsAfterManyLosses = isAfterManyLosses,

            // The first offer has no boosters, the second has a rocket, the third also a bomb, the fourth also a pinwheel. The fifth has
            // two of each, the sixth three, and so on.
            Boosters = [.. boosterKinds.Take(countedLosses - 1)],
            BoosterCount = Math.Max(1, countedLosses - boosterKinds.Length),
        };
    }

    IEnumerator<Wait> LoseAnimation()
    {
        parts.CloseSettingsAndDialogs();
        parts.Grid.SelectTool(null);  // otherwise the first tap after a continue would use the tool
        yield return Wait.For(Zoom(isZoomedOut: true));
        parts.ShowHud(isVisible: false);
        MainContainer.PopupManager.ShowDialog<LosePopup>(LosePopup.Path).Config(level, Offer);
    }

    Tween Zoom(bool isZoomedOut) => parts.Camera.Object.Find<LevelCamera>()!.Zoom(isZoomedOut);

    /// <summary>
    /// Continues the level and takes the offer's price from the stock. The caller has checked that the player has enough coins.
    /// </summary>
    public void ContinueLevelAfterLose()
    {
        ContinueWith(Offer.Moves);
        MainContainer.MetaInventory.CurrentCoin -= Offer.Price;
        parts.Grid.Placement.AddLoseBoosterItems(Offer.Boosters, Offer.BoosterCount);
        reports.ContinueBought(Offer);
        continuePrice += Economy.CoinAddedInEachRound;
    }

    /// <summary>
    /// Continues the level after a rewarded video, or with a card for more moves. The price and the boosters of the next offer stay the
    /// same.
    /// </summary>
    public void ContinueLevelAfterLoseForAdvertiseCase(int addedMoveInLose)
    {
        ContinueWith(addedMoveInLose);
        wasLastContinueFree = true;
    }

    void ContinueWith(int moves)
    {
        reports.Continued();
        Zoom(isZoomedOut: false);
        parts.ShowHud(isVisible: true);
        MainContainer.PopupManager.RemoveAllDialogs();
        level.Continue();
        level.MoveCount += moves;
        parts.Root.FindBelow<PowerupHintManager>()?.ResetHintShown();
        parts.Root.FindBelow<LevelCharacter>()?.HappyExpression(force: true);
    }

    /// <summary>Called when the player gives up. The level counts as lost, and the pre-level panel offers the next attempt.</summary>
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
        var contest = level.Contest;
        if (contest != null) contest.SetUpNextAttempt(panel);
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
