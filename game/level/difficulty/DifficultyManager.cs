using Wemble.Shop;

namespace Wemble.Level;

/// <summary>
/// Bends the level that starts to its player: other refills for who wins all the time or has plenty, kinder ones for who is
/// stuck.
/// </summary>
public sealed class DifficultyManager(LevelParts parts) : Component
{
    const int RichFrom = 40_000;
    const int DaysBeforeHelp = 4, DaysBeforeHelpOnHard = 3;

    LevelManager Level => parts.Level;
    LevelRuntimeModel Data => Level.CurrentLevelData;

    bool IsHotStreakActive => Level.Stakes.HasStreak.AnySaysYes();

    /// <summary>Null: the designed ones apply.</summary>
    public SpwanDataModel? AdjustedSpawns { get; private set; }
    public bool CanOverideDifficulty => AdjustedSpawns != null;

    /// <summary>Null: losses had no say at this start.</summary>
    public int? LossesBeforeHelp { get; private set; }
    public bool IsLevelGetHarder { get; private set; }

    protected override void Enabled()
    {
        parts.Start.BoardBuilt += Running;
        parts.Start.BoardShown += Remember;
        Level.Won += CountWin;
        Level.GivenUp += CountLoss;
    }

    protected override void Disabled()
    {
        parts.Start.BoardBuilt -= Running;
        parts.Start.BoardShown -= Remember;
        Level.Won -= CountWin;
        Level.GivenUp -= CountLoss;
    }

    void Remember()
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

    void Running()
    {
        if (!DifficultyConfig.Current.IsActive || !Data.isDDaActive) return;
        DifficultyPref.UpdateLeveData(Data.LevelNumber);
        if (!DifficultyPref.HasUserRichKey()) DifficultyPref.IsUserRich = ComputeUserCoinValue() >= RichFrom;
        if (DifficultyPref.IsUserRich) ChallengeRich();
        else if (DifficultyPref.GetWinCount() >= WinsBeforeHard && Data.GetDDAHardLevel(Level)) ReplaceHardDifficulty(canResetLose: true);
        else if (IsHelpDue()) ReplaceEasyDifficulty();
    }

    int WinsBeforeHard =>
        DifficultyConfig.Current.GetPropareWinCount(IsHotStreakActive, CoreContainer.GameLevelController.IsEndLevelTournament());

    static int ComputeUserCoinValue()
    {
        var stock = MainContainer.MetaInventory;
        return stock.CurrentCoin + 433 * (stock.Rocket + stock.Bomb) + 633 * (stock.Disco + stock.Rake) + 1267 * (stock.Trowel + stock.WaterPipe);
    }

    /// <summary>Who has paid money within a day keeps the designed refills.</summary>
    void ChallengeRich()
    {
        Level.MoveCount--;
        if (SODatabase.LastPurchaseTime > Clock.Now.DateTime.AddDays(-1)) return;
        ReplaceHardDifficulty(canResetLose: false);
    }

    bool IsHelpDue()
    {
        bool isFirstRound = DifficultyPref.GetRound() <= 0;
        int patience = Data.DifficultyUi == DifficultyUi.Normal ? DaysBeforeHelp : DaysBeforeHelpOnHard;
        if (isFirstRound && CalendarSpan.DaysBetween(DifficultyPref.LevelFirstTimePlayed, Clock.Now) >= patience) return true;
        var range = DifficultyConfig.Current.FindDifficultyForLevel(Data.LevelNumber, IsHotStreakActive, Level.IsTournamentMode());
        if (range?.FindDifficultyType(Data.Difficulty) is not { } rule) return false;
        float more = MainContainer.MetaInventory.HeartInfinitActive ? rule.multiplier : 1;
        LossesBeforeHelp = isFirstRound
            ? DifficultyPref.GetThreshold(true, (int)(more * rule.minRound1), (int)(more * rule.maxRound1))
            : DifficultyPref.GetThreshold(false, (int)(more * rule.minRound2), (int)(more * rule.maxRound2));
        return DifficultyPref.GetLoseCount() >= LossesBeforeHelp;
    }

    void ReplaceHardDifficulty(bool canResetLose)
    {
        IsLevelGetHarder = true;
        if (!Apply(Data.SpawnModelHard)) return;
        if (canResetLose) DifficultyPref.ResetLoseCount();
    }

    void ReplaceEasyDifficulty()
    {
        if (!Apply(GetSpawnModel())) return;
        DifficultyPref.IncreaseRound(Data.LevelNumber);
        DifficultyPref.ResetLoseCount();
    }

    /// <summary>The gentler help first, then the greater one; whichever the level has.</summary>
    SpwanDataModel? GetSpawnModel()
    {
        var first = Data.GetDDAEasyRound1(Level) ? Filled(Data.SpawnModelEasyRound1) : null;
        var later = Data.GetDDAEasyRound2(Level) ? Filled(Data.SpawnModelEasyRound2) : null;
        return DifficultyPref.GetRound() <= 0 ? first ?? later : later ?? first;
    }

    static SpwanDataModel? Filled(SpwanDataModel? model) => model is { RuntimeSpawnItems.Count: > 0 } ? model : null;

    /// <summary>Its refills and rockets, for the rest of the level. False: it has none, and the designed ones stay.</summary>
    public bool Apply(SpwanDataModel? model)
    {
        AdjustedSpawns = Filled(model);
        if (AdjustedSpawns == null) return false;
        parts.Grid.LevelBuilder.ReplaceRuntimeConfig(model!.RuntimeSpawnItems);
        if (model.RocketType != RocketType.Ignore)
            parts.Grid.LevelBuilder.ReplaceRocketHChance(model.RocketType == RocketType.Horizontal ? model.RocketChance : 100 - model.RocketChance);
        return true;
    }
}
