using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>
/// What the season pass and the mini pass have in common: while a pass runs, won levels give medals for it. The medals move the player
/// along a free track of gifts, and along a premium track that must be bought. Older names call the medals points.
/// </summary>
/// <param name="medal">The name of the medal's picture.</param>
public abstract class Pass(string medal)
{
    public string Medal => medal;

    public virtual bool IsCurrentlyActivated { get; set; }
    public virtual bool IsPremiumPurchased { get; set; }

    /// <summary>How many medals a won level gives, by its difficulty and the number of tries.</summary>
    public virtual IReadOnlyList<SeasonPassTableItem> MedalsTable { get; set; } = [];

    /// <summary>Whether the player has seen the explanation of the medals in a level.</summary>
    public virtual bool IsTutorialDone { get; set; } = true;

    /// <summary>
    /// Whether the pass's time is up. <see cref="IsCurrentlyActivated"/> can still be true then, because a pass only ends while the map is
    /// open.
    /// </summary>
    public abstract bool IsOver { get; }

    /// <summary>Whether the player can still buy the premium track of the running pass.</summary>
    public bool NeedToBeConvert => IsCurrentlyActivated && !IsPremiumPurchased && !IsOver;

    /// <summary>How many medals the current level gives if the player wins this attempt.</summary>
    public int PointsInCurrentState { get; private set; }

    /// <summary>How many medals the current level gives if the player loses this attempt and wins the next one.</summary>
    public int PointsAfterOneTimeLose { get; private set; }

    /// <summary>Medals that the player has won since the map last showed new medals.</summary>
    public int PointClaimedFromLevel { get; set; }

    /// <summary>Medals that the player has won and that aren't in the pass's progress bar yet. Setting it saves it.</summary>
    public abstract int CollectedPoint { get; set; }

    static CurrentLevelStateModel CurrentLevel => MainContainer.CurrentLevelStateModel;

    /// <summary>
    /// Called while a level is built. If the pass runs, the level shows its medals, explains them if the player hasn't seen that yet, and
    /// gives them after a win.
    /// </summary>
    /// <param name="lossText">The warning that giving up this attempt costs medals.</param>
    /// <param name="lessonText">The explanation of the medals.</param>
    /// <returns>Whether the level gives medals for this pass.</returns>
    internal bool AddToLevel(LevelParts parts, FeaturesType feature, Func<string> lossText, Func<string> lessonText)
    {
        if (!IsCurrentlyActivated) return false;
        var sockets = parts.AttemptSockets;
        sockets.Begun.Add(feature, OnLevelBegun);
        sockets.PlaqueMedals.Add(feature, MakePlaqueMedals);

        // The level's name only appears once the medals are explained.
        sockets.NameWaitsForMedals.Add(feature, () => LevelMedalHint.IsDue(this, parts.Level));

        sockets.LoseNotices.Add(feature, MakeLossNotice);
        sockets.GivenUp.Add(feature, CountLoss);
        sockets.Won.Add(feature, CollectMedals);
        if (!IsTutorialDone) parts.Start.BoardShown += ExplainMedals;
        return true;

        void ExplainMedals() => parts.Level.Object.Add(new LevelMedalHint(this, parts.Level, lessonText()));

        LoseNotice? MakeLossNotice()
        {
            if (PointsAfterOneTimeLose >= PointsInCurrentState) return null;  // a loss would cost no medals
            return LoseNotice.Fewer(lossText(), medal, PointsInCurrentState, PointsAfterOneTimeLose);
        }
    }

    /// <summary>Shows how many medals this attempt can bring. When the level begins, they stand in place of its name.</summary>
    Component MakePlaqueMedals() => Row(4,
            Icon(medal, 64),
            Kit.WhiteText("", 50, Theme.Ink).Shows(() => PointsInCurrentState, Kit.Digits))
        .Named(medal);

    /// <summary>
    /// Determines how many medals a win gives now, and after one more loss. The more tries the player needs for a level, the fewer medals
    /// it gives. <see cref="CountLoss"/> counts the tries.
    /// </summary>
    void OnLevelBegun()
    {
        string mode = CurrentLevel.GetLevelGameMode();
        bool isOtherLevel = LevelPlayedPref.GetLastLevelPlayed(mode) != CurrentLevel.LevelNumber;
        if (isOtherLevel) LevelPlayedPref.SetLastLevelPlayedCount(mode, 1);  // this is the first try
        LevelPlayedPref.SetLastLevelPlayed(mode, CurrentLevel.LevelNumber);

        int tries = LevelPlayedPref.GetLastLevelPlayedCount(mode);
        PointsInCurrentState = SeasonPassTableItem.GetPointRewardFromTable(MedalsTable, tries, CurrentLevel.LevelUiDifficulty);
        PointsAfterOneTimeLose = SeasonPassTableItem.GetPointRewardFromTable(MedalsTable, tries + 1, CurrentLevel.LevelUiDifficulty);
    }

    /// <summary>Called when the player has lost the level or given it up. The next attempt is then one more try.</summary>
    static void CountLoss()
    {
        string mode = CurrentLevel.GetLevelGameMode();
        MainContainer.LastLevelStateModel.LoseLastLevel = true;
        LevelPlayedPref.SetLastLevelPlayedCount(mode, LevelPlayedPref.GetLastLevelPlayedCount(mode) + 1);
    }

    void CollectMedals()
    {
        CollectedPoint += PointsInCurrentState;  // fills the pass's progress bar later
        PointClaimedFromLevel += PointsInCurrentState;  // shown on the map, where these medals fly to the pass's icon
    }
}
