using Wemble.Shop;

namespace Wemble.Level;

/// <summary>
/// The dynamic difficulty. When a level starts, it may get other spawn lists than the designed ones: harder ones for players who win often
/// or own a lot, easier ones for players who have lost the level several times.
/// </summary>
public sealed class DifficultyManager(LevelParts parts) : Component
{
    /// <summary>A player counts as rich if their coins, boosters and tools are worth at least this many coins.</summary>
    const int CoinsOfRichPlayer = 40_000;

    // A level becomes easier if the player hasn't won it for this many days.
    const int DaysBeforeHelp = 4, DaysBeforeHelpOnHardLevel = 3;

    LevelManager Level => parts.Level;
    LevelRuntimeModel Data => Level.CurrentLevelData;

    bool IsHotStreakActive => Level.AttemptSockets.HasStreak.AnySaysYes();

    /// <summary>The spawn lists that this level got in place of the designed ones. Null if the designed ones are used.</summary>
    public SpwanDataModel? AdjustedSpawns { get; private set; }
    public bool CanOverideDifficulty => AdjustedSpawns != null;

    /// <summary>How many losses make this level easier. Null if the losses weren't checked when this level started.</summary>
    public int? LossesBeforeHelp { get; private set; }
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
        if (Level.IsTournamentMode()) return;
        DifficultyPref.IncreaseWinCount();
        DifficultyPref.ClearDataInWin();
    }

    void CountLoss()
    {
        DifficultyPref.ResetWinCount();
        DifficultyPref.IncreaseLoseCount(Data.LevelNumber);
    }

    /// <summary>Called when the board has been built. Makes the level harder or easier, if the player's results ask for it.</summary>
    void Running()
    {
        if (!DifficultyConfig.Current.IsActive || !Data.isDDaActive) return;
        DifficultyPref.UpdateLeveData(Data.LevelNumber);  // deletes what was stored for another level

        // Decided once for each level, so that buying or spending something between two attempts changes nothing.
        if (!DifficultyPref.HasUserRichKey()) DifficultyPref.IsUserRich = ComputeUserCoinValue() >= CoinsOfRichPlayer;

        if (DifficultyPref.IsUserRich) MakeHarderForRichPlayer();
        else if (IsHardLevelDue()) UseHarderSpawns(resetsLosses: true);  // earlier losses can't make it easier any more
        else if (DecideWhetherHelpIsDue()) UseEasierSpawns();
    }

    /// <summary>Whether the player has won so many levels in a row that this one becomes harder.</summary>
    bool IsHardLevelDue()
    {
        int winsNeeded = DifficultyConfig.Current.GetPropareWinCount(IsHotStreakActive, Level.IsTournamentMode());
        return DifficultyPref.GetWinCount() >= winsNeeded && Data.GetDDAHardLevel(Level);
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

    /// <summary>Rich players get one move less, and harder spawn lists unless they have bought something in the last day.</summary>
    void MakeHarderForRichPlayer()
    {
        Level.MoveCount--;
        bool hasBoughtLately = SODatabase.LastPurchaseTime > Clock.Now.DateTime.AddDays(-1);
        if (!hasBoughtLately) UseHarderSpawns(resetsLosses: false);
    }

    /// <summary>
    /// Whether the level becomes easier now. The first time, this happens if the player hasn't won it for several days or has lost it often
    /// enough. Later only further losses count.
    /// </summary>
    bool DecideWhetherHelpIsDue()
    {
        bool isFirstHelp = DifficultyPref.GetRound() <= 0;  // the round counts how often the level has become easier
        if (isFirstHelp && HasTriedForDays()) return true;
        LossesBeforeHelp = DecideLossesBeforeHelp(isFirstHelp);
        return DifficultyPref.GetLoseCount() >= LossesBeforeHelp;  // false if it is null
    }

    bool HasTriedForDays()
    {
        int daysBeforeHelp = Data.DifficultyUi == DifficultyUi.Normal ? DaysBeforeHelp : DaysBeforeHelpOnHardLevel;
        return CalendarSpan.DaysBetween(DifficultyPref.LevelFirstTimePlayed, Clock.Now) >= daysBeforeHelp;
    }

    /// <summary>Returns the random number of losses after which the level becomes easier.</summary>
    /// <returns>Null if losses don't make this level easier.</returns>
    int? DecideLossesBeforeHelp(bool isFirstHelp)
    {
        var range = DifficultyConfig.Current.FindDifficultyForLevel(Data.LevelNumber, IsHotStreakActive, Level.IsTournamentMode());
        var rule = range?.FindDifficultyType(Data.Difficulty);
        if (rule == null) return null;

        var (min, max) = isFirstHelp ? (rule.minRound1, rule.maxRound1) : (rule.minRound2, rule.maxRound2);

        // Players with infinite hearts can always try again, so they get help later.
        float multiplier = MainContainer.MetaInventory.HeartInfinitActive ? rule.multiplier : 1;
        return DifficultyPref.GetThreshold(isFirstHelp, (int)(multiplier * min), (int)(multiplier * max));
    }

    void UseHarderSpawns(bool resetsLosses)
    {
        IsLevelGetHarder = true;
        bool isReplaced = Apply(Data.SpawnModelHard);
        if (isReplaced && resetsLosses) DifficultyPref.ResetLoseCount();
    }

    void UseEasierSpawns()
    {
        bool isReplaced = Apply(GetSpawnModel());
        if (!isReplaced) return;
        DifficultyPref.IncreaseRound(Data.LevelNumber);
        DifficultyPref.ResetLoseCount();
    }

    /// <summary>
    /// Returns the easier spawn lists of the level: those for round 1 when it becomes easier for the first time, and those for round 2
    /// every later time. If the level has lists for only one round, they are always used.
    /// </summary>
    SpwanDataModel? GetSpawnModel()
    {
        var listsForRound1 = Data.GetDDAEasyRound1(Level) ? NullIfEmpty(Data.SpawnModelEasyRound1) : null;
        var listsForRound2 = Data.GetDDAEasyRound2(Level) ? NullIfEmpty(Data.SpawnModelEasyRound2) : null;
        bool isFirstRound = DifficultyPref.GetRound() <= 0;
        if (isFirstRound) return listsForRound1 ?? listsForRound2;
        return listsForRound2 ?? listsForRound1;
    }

    static SpwanDataModel? NullIfEmpty(SpwanDataModel? model) => model is { RuntimeSpawnItems.Count: > 0 } ? model : null;

    /// <summary>Uses these spawn lists and this chance of horizontal rockets for the rest of the level.</summary>
    /// <returns>False if there are no lists. Then the level keeps its own.</returns>
    public bool Apply(SpwanDataModel? model)
    {
        AdjustedSpawns = NullIfEmpty(model);
        if (AdjustedSpawns == null) return false;

        var builder = parts.Grid.LevelBuilder;
        builder.ReplaceRuntimeConfig(AdjustedSpawns.RuntimeSpawnItems);
        if (AdjustedSpawns.RocketType == RocketType.Ignore) return true;  // keep the level's own chance of horizontal rockets
        bool isChanceOfHorizontal = AdjustedSpawns.RocketType == RocketType.Horizontal;
        builder.ReplaceRocketHChance(isChanceOfHorizontal ? AdjustedSpawns.RocketChance : 100 - AdjustedSpawns.RocketChance);
        return true;
    }
}
