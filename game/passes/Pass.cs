using Wemble.Level;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>A pass as levels and the map see it: whether it runs, and what a win brings it.</summary>
/// <param name="medal">The picture of its medal.</param>
public abstract class Pass(string medal)
{
    public string Medal => medal;

    public virtual bool IsCurrentlyActivated { get; set; }
    public virtual bool IsPremiumPurchased { get; set; }
    public virtual IReadOnlyList<SeasonPassTableItem> MedalsTable { get; set; } = [];

    /// <summary>It has explained its medals in a level.</summary>
    public virtual bool IsTutorialDone { get; set; } = true;

    /// <summary>Its time is up, though the map may not have settled it yet.</summary>
    public abstract bool IsOver { get; }

    /// <summary>It runs, and the player has only its free track.</summary>
    public bool NeedToBeConvert => IsCurrentlyActivated && !IsPremiumPurchased && !IsOver;

    /// <summary>What the level brings when it is won now, and after it was given up once more.</summary>
    public int PointsInCurrentState { get; private set; }
    public int PointsAfterOneTimeLose { get; private set; }

    /// <summary>Brought since the map last showed them.</summary>
    public int PointClaimedFromLevel { get; set; }

    /// <summary>Won and not yet moved into the bar. Writing it saves.</summary>
    public abstract int CollectedPoint { get; set; }

    static CurrentLevelStateModel Played => MainContainer.CurrentLevelStateModel;

    /// <summary>A level counts for the pass if that runs while the level is built.</summary>
    /// <returns>It does.</returns>
    internal bool Join(LevelParts parts, FeaturesType feature, Func<string> noticeWords, Func<string> hintWords)
    {
        if (!IsCurrentlyActivated) return false;
        var stakes = parts.Stakes;
        stakes.Begun.Add(feature, StartPlayingLevel);
        stakes.PlaqueMedals.Add(feature, () => Row(4, Icon(medal, 64), Kit.WhiteText("", 50, Theme.Ink).Shows(() => PointsInCurrentState, Kit.Digits)).Named(medal));
        stakes.CaptionWaits.Add(feature, () => !IsTutorialDone);
        stakes.LoseNotices.Add(feature, Notice);
        stakes.QuitLines.Add(feature, Notice);
        stakes.GivenUp.Add(feature, IncreaseLoseCount);
        stakes.Won.Add(feature, ClaimLevel);
        if (!IsTutorialDone) parts.Start.BoardShown += () => parts.Level.Object.Add(new LevelMedalHint(this, parts.Level, hintWords()));
        return true;

        LoseNotice? Notice() => PointsAfterOneTimeLose < PointsInCurrentState
            ? LoseNotice.Fewer(noticeWords(), medal, PointsInCurrentState, PointsAfterOneTimeLose) : null;
    }

    void StartPlayingLevel()
    {
        string mode = Played.GetLevelGameMode();
        if (LevelPlayedPref.GetLastLevelPlayed(mode) != Played.LevelNumber) LevelPlayedPref.SetLastLevelPlayedCount(mode, 1);
        LevelPlayedPref.SetLastLevelPlayed(mode, Played.LevelNumber);
        int tries = LevelPlayedPref.GetLastLevelPlayedCount(mode);
        PointsInCurrentState = SeasonPassTableItem.GetPointRewardFromTable(MedalsTable, tries, Played.LevelUiDifficulty);
        PointsAfterOneTimeLose = SeasonPassTableItem.GetPointRewardFromTable(MedalsTable, tries + 1, Played.LevelUiDifficulty);
    }

    static void IncreaseLoseCount()
    {
        string mode = Played.GetLevelGameMode();
        MainContainer.LastLevelStateModel.LoseLastLevel = true;
        LevelPlayedPref.SetLastLevelPlayedCount(mode, LevelPlayedPref.GetLastLevelPlayedCount(mode) + 1);
    }

    void ClaimLevel()
    {
        CollectedPoint += PointsInCurrentState;
        PointClaimedFromLevel += PointsInCurrentState;
    }
}
