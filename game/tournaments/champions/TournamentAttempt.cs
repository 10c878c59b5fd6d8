using Wemble.Level;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>One attempt at a level of the Champions' Contest.</summary>
sealed class TournamentAttempt(LevelParts parts) : IContest
{
    /// <summary>There are different medals for the first three attempts, and one for all later attempts.</summary>
    const int MedalKinds = 4;

    readonly KindCollector items = parts.Collectors.Tournament;

    /// <summary>Which attempt at this level it is, starting at 1.</summary>
    int attemptNumber;

    int cupsBeforeWin;

    /// <summary>The part of the reward that was already added to the score.</summary>
    int rewardSent;

    public int LevelNumber { get; } = TournamentPref.CurrentLevel;
    public DifficultyUi Difficulty { get; } = TournamentLevels.GetCurrentLevelDifficulty();

    /// <summary>The reward for a win: the collected items, or cups. Later attempts give fewer cups.</summary>
    int Reward => items.IsActive ? items.TotalItemCollected : CupsForAttempt(attemptNumber);
    bool IsFirstTry => attemptNumber == 1;

    /// <summary>
    /// What the player loses if they leave the level now. Null if they lose nothing: from the fourth attempt on, the medal and the cups
    /// stay the same.
    /// </summary>
    public LoseNotice? LoseNotice
    {
        get
        {
            if (items.IsActive) return LoseNotice.Of(items);
            if (TournamentLogic.HasAnySpecialItem || attemptNumber >= MedalKinds) return null;
            return new(LocalizationTerms.Contest.Champions.NextTry, CompareWithNextAttempt);
        }
    }

    int CupsForAttempt(int number) => TournamentLevels.GetCupByPlayedTurn(number, Difficulty);
    static string MedalForAttempt(int number) => $"try-medal-{Math.Clamp(number, 1, MedalKinds)}";

    /// <summary>Shows the medal and cups of this attempt next to those of the next one.</summary>
    Component CompareWithNextAttempt()
    {
        int next = attemptNumber + 1;
        var fewerCups = LoseNotice.Fewer("", "cup", Reward, CupsForAttempt(next));
        return Row(18, Icon(MedalForAttempt(attemptNumber), 110), fewerCups.MakePicture(), Icon(MedalForAttempt(next), 110));
    }

    public void SetUpNextAttempt(LevelStartPanelManager panel) => TournamentLevels.SetUpLevelStart(panel);

    public void Begin()
    {
        TournamentLevels.StatPlayingLevel();
        attemptNumber = TournamentPref.LastLevelPlayedCount;
    }

    /// <summary>Called when the level starts. Shows the player what they get for a win at this attempt.</summary>
    public void ShowPossibleReward()
    {
        if (TournamentLogic.HasAnySpecialItem) return;
        Canvas.InFrontOf(parts.Camera, layer: 20).Open(new TournamentLevelMedalView(attemptNumber, MedalForAttempt(attemptNumber), Reward));
    }

    /// <summary>Called when the level is won. The reward is saved together with the win.</summary>
    public void Win()
    {
        cupsBeforeWin = TournamentLogic.Cups;
        TournamentLevels.GoToNextLevel();
        if (IsFirstTry) TournamentPref.CurrentGoldMedal++;
        AddRewardToScore();
    }

    void AddRewardToScore()
    {
        TournamentLogic.Current.IncreaseScore(Reward - rewardSent);
        rewardSent = Reward;
    }

    public IEnumerator<Wait> ShowMedals(Canvas board) =>
        board.Open(new TournamentMedalProgressInLevelUI(DescribePrize(), IsFirstTry)).ShowWithAnimations();

    public Prize TakeMainPrize()
    {
        AddRewardToScore();  // the player may have collected more items in the bonus time
        return DescribePrize();
    }

    Prize DescribePrize()
    {
        var picture = items.IsActive
            ? Board.PiecePictures.GetSpriteByType(Run.Current.Get<SpriteContainer>(), items.Kind)
            : TournamentLogic.ScorePicture;
        return new(picture, cupsBeforeWin, Reward) { Medal = MedalForAttempt(attemptNumber) };
    }
}
