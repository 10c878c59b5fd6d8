using Wemble.Shop;

namespace Wemble.Level;

/// <summary>
/// The dynamic difficulty (DDA). When a level starts, it may get another spawn list for refills than the designed one: a harder one if the
/// player wins often or owns a lot, an easier one if they have lost the level several times. The easier list is called help.
/// </summary>
public sealed class DifficultyManager(LevelParts parts) : Component
{
    /// <summary>A player counts as rich if their coins, boosters and tools are worth at least this many coins.</summary>
    const int CoinsOfRichPlayer = 40_000;

    // A level becomes easier if the player hasn't won it for this many days.
    const int DaysBeforeHelp = 4, DaysBeforeHelpOnHardLevel = 3;

    LevelManager Level => parts.Level;
    LevelRuntimeModel LevelData => Level.CurrentLevelData;

    bool IsHotStreakActive => Level.AttemptSockets.HasStreak.AnySaysYes();

    /// <summary>What this level got in place of its designed refills. Null if it keeps them.</summary>
    public SpwanDataModel? AdjustedRefills { get; private set; }
    public bool CanOverideDifficulty => AdjustedRefills != null;

    /// <summary>How many losses make this level easier. Null if losses didn't matter when this level started.</summary>
    public int? LossesBeforeHelp { get; private set; }

    /// <summary>Whether harder refills were due when this level started. Also true if the level has none.</summary>
    public bool IsLevelGetHarder { get; private set; }

    protected override void Enabled()
    {
        parts.Start.BoardBuilt += Running;
        parts.Start.BoardShown += OnBoardShown;
        Level.Won += CountWin;
        Level.GivenUp += CountLoss;
    }

    protected override void Disabled()
    {
        parts.Start.BoardBuilt -= Running;
        parts.Start.BoardShown -= OnBoardShown;
        Level.Won -= CountWin;
        Level.GivenUp -= CountLoss;
    }

    void OnBoardShown()
    {
        DifficultyPref.RememberStart();
        DifficultyDebugger.ShowIfNeed(parts, this);
    }

    public void ToggleDebugger() => DifficultyDebugger.Toggle(parts, this);

    void CountWin()
    {
        if (Level.IsTournamentMode()) return;  // in tournaments, only losses count
        DifficultyPref.IncreaseWinCount();
        DifficultyPref.ClearDataInWin();
    }

    void CountLoss()
    {
        DifficultyPref.ResetWinCount();
        DifficultyPref.IncreaseLoseCount(LevelData.LevelNumber);
    }

    /// <summary>Called when the board has been built. Makes the level harder or easier for this player, if that is due.</summary>
    void Running()
    {
        if (!DifficultyConfig.Current.IsActive || !LevelData.isDDaActive) return;
        DifficultyPref.UpdateLeveData(LevelData.LevelNumber);  // deletes what was stored for another level

        // Decided once for each level, so that buying or spending something between two attempts changes nothing.
        if (!DifficultyPref.HasUserRichKey()) DifficultyPref.IsUserRich = ComputeUserCoinValue() >= CoinsOfRichPlayer;

        if (DifficultyPref.IsUserRich) MakeHarderForRichPlayer();
        else if (IsHardLevelDue()) UseHarderRefills(resetsLosses: true);  // earlier losses can't make it easier any more
        else if (DecideWhetherHelpIsDue()) UseEasierRefills();
    }

    /// <summary>
    /// What the player's coins, boosters and tools are worth, in coins. One booster or tool is worth a third of the price of a pack of
    /// three.
    /// </summary>
    static int ComputeUserCoinValue()
    {
        var stock = MainContainer.MetaInventory;
        return stock.CurrentCoin
            + 433 * (stock.Rocket + stock.Bomb)
            + 633 * (stock.Disco + stock.Rake)
            + 1267 * (stock.Trowel + stock.WaterPipe);
    }

    /// <summary>Rich players get one move less, and harder refills unless they have bought something in the last day.</summary>
    void MakeHarderForRichPlayer()
    {
        Level.MoveCount--;
        bool hasBoughtLately = SODatabase.LastPurchaseTime.Value > Clock.Now.DateTime.AddDays(-1);
        if (!hasBoughtLately) UseHarderRefills(resetsLosses: false);
    }

    /// <summary>Whether the player has won so many levels in a row that this one becomes harder.</summary>
    bool IsHardLevelDue()
    {
        int winsNeeded = DifficultyConfig.Current.GetPropareWinCount(IsHotStreakActive, Level.IsTournamentMode());
        return DifficultyPref.GetWinCount() >= winsNeeded && LevelData.GetDDAHardLevel(Level);
    }

    /// <summary>
    /// Whether the level becomes easier now. The first time, this happens if the player hasn't won it for several days or has lost it often
    /// enough. Later only further losses count.
    /// </summary>
    bool DecideWhetherHelpIsDue()
    {
        if (IsFirstHelp && HasTriedForDays()) return true;
        LossesBeforeHelp = DecideLossesBeforeHelp();
        return DifficultyPref.GetLoseCount() >= LossesBeforeHelp;  // false if it is null
    }

    /// <summary>Whether this level hasn't become easier for the player yet.</summary>
    static bool IsFirstHelp => DifficultyPref.GetRound() <= 0;

    bool HasTriedForDays()
    {
        int daysBeforeHelp = LevelData.DifficultyUi == DifficultyUi.Normal ? DaysBeforeHelp : DaysBeforeHelpOnHardLevel;
        return DaysAfterWholeMonths(DifficultyPref.LevelFirstTimePlayed, Clock.Now) >= daysBeforeHelp;
    }

    /// <summary>
    /// The number of days between two dates, without the whole months between them: from 1 January to 3 February it is 2. A player who
    /// hasn't won the level for a month therefore waits some days for help again.
    /// </summary>
    static int DaysAfterWholeMonths(DateTimeOffset from, DateTimeOffset to)
    {
        int months = (to.Year - from.Year) * 12 + to.Month - from.Month;
        if (from.AddMonths(months) > to) months--;
        return (to - from.AddMonths(months)).Days;
    }

    /// <summary>Returns the random number of losses after which the level becomes easier.</summary>
    /// <returns>Null if losses don't make this level easier.</returns>
    int? DecideLossesBeforeHelp()
    {
        var range = DifficultyConfig.Current.FindDifficultyForLevel(LevelData.LevelNumber, IsHotStreakActive, Level.IsTournamentMode());
        var rule = range?.FindDifficultyType(LevelData.Difficulty);
        if (rule == null) return null;

        var (min, max) = IsFirstHelp ? (rule.minRound1, rule.maxRound1) : (rule.minRound2, rule.maxRound2);

        // Players with infinite hearts can always try again, so they get help later.
        float multiplier = MainContainer.MetaInventory.HeartInfinitActive ? rule.multiplier : 1;
        return DifficultyPref.GetOrDrawLossesBeforeHelp(IsFirstHelp, (int)(multiplier * min), (int)(multiplier * max));
    }

    void UseHarderRefills(bool resetsLosses)
    {
        IsLevelGetHarder = true;
        bool isReplaced = ReplaceRefills(LevelData.SpawnModelHard);
        if (isReplaced && resetsLosses) DifficultyPref.ResetLoseCount();
    }

    void UseEasierRefills()
    {
        bool isReplaced = ReplaceRefills(GetSpawnModel());
        if (!isReplaced) return;
        DifficultyPref.IncreaseRound(LevelData.LevelNumber);
        DifficultyPref.ResetLoseCount();
    }

    /// <summary>
    /// Returns the easier refills of the level: those for round 1 when it becomes easier for the first time, and those for round 2 every
    /// later time. If the level has easier refills for only one round, they are always used.
    /// </summary>
    SpwanDataModel? GetSpawnModel()
    {
        var refillsForRound1 = LevelData.GetDDAEasyRound1(Level) ? NullIfEmpty(LevelData.SpawnModelEasyRound1) : null;
        var refillsForRound2 = LevelData.GetDDAEasyRound2(Level) ? NullIfEmpty(LevelData.SpawnModelEasyRound2) : null;
        if (IsFirstHelp) return refillsForRound1 ?? refillsForRound2;
        return refillsForRound2 ?? refillsForRound1;
    }

    static SpwanDataModel? NullIfEmpty(SpwanDataModel? model) => model is { RuntimeSpawnItems.Count: > 0 } ? model : null;

    /// <summary>Uses the model's spawn list for refills and its chance of horizontal rockets for the rest of the level.</summary>
    /// <returns>False if the model has no such list. Then the level keeps its own.</returns>
    public bool ReplaceRefills(SpwanDataModel? model)
    {
        AdjustedRefills = NullIfEmpty(model);
        if (AdjustedRefills == null) return false;

        var builder = parts.Grid.LevelBuilder;
        builder.ReplaceRuntimeConfig(AdjustedRefills.RuntimeSpawnItems);
        if (AdjustedRefills.RocketType == RocketType.Ignore) return true;  // keep the level's own chance of horizontal rockets
        bool isChanceOfHorizontal = AdjustedRefills.RocketType == RocketType.Horizontal;
        builder.ReplaceRocketHChance(isChanceOfHorizontal ? AdjustedRefills.RocketChance : 100 - AdjustedRefills.RocketChance);
        return true;
    }
}
