using Wemble.Level;
using static Wemble.Host.Parts;

namespace Wemble.Tournaments;

/// <summary>
/// One attempt at a level of the Champions' Contest. Shows the player what a win brings, and adds it to their score when they win.
/// </summary>
sealed class TournamentAttempt(LevelParts parts) : IContest
{
    /// <summary>There are different medals for the first three attempts, and one for all later attempts.</summary>
    const int MedalKinds = 4;

    readonly KindCollector itemCollector = parts.Collectors.Tournament;

    /// <summary>Which attempt at this level it is, starting at 1.</summary>
    int attemptNumber;

    int cupsBeforeWin;

    /// <summary>The part of the reward that was already added to the score.</summary>
    int addedReward;

    public int LevelNumber { get; } = TournamentPref.CurrentLevel;
    public DifficultyUi Difficulty { get; } = TournamentLevels.GetCurrentLevelDifficulty();

    /// <summary>The reward for a win: the number of collected items, or of cups. Later attempts give fewer cups.</summary>
    int Reward => itemCollector.IsActive ? itemCollector.TotalItemCollected : CupsForAttempt(attemptNumber);
    bool IsFirstAttempt => attemptNumber == 1;

    int CupsForAttempt(int number) => TournamentLevels.GetCupByPlayedTurn(number, Difficulty);
    static string MedalForAttempt(int number) => $"try-medal-{Math.Clamp(number, 1, MedalKinds)}";

    /// <summary>What the player loses if they leave the level now. Null if there is nothing to show.</summary>
    public LoseNotice? LoseNotice
    {
        get
        {
            if (itemCollector.IsActive) return LoseNotice.Of(itemCollector);
            if (TournamentLogic.HasAnySpecialItem) return null;  // the comparison below shows cups
            if (attemptNumber >= MedalKinds) return null;  // the next attempt brings the same medal and cups
            return new(LocalizationTerms.Contest.Champions.NextTry, CompareWithNextAttempt);
        }
    }

    /// <summary>Shows the medal and cups of this attempt next to those of the next one.</summary>
    Component CompareWithNextAttempt()
    {
        int next = attemptNumber + 1;
        var fewerCups = LoseNotice.Fewer("", "cup", Reward, CupsForAttempt(next));
        return Row(18, Icon(MedalForAttempt(attemptNumber), 110), fewerCups.MakePicture(), Icon(MedalForAttempt(next), 110));
    }

    public void Begin()
    {
        TournamentLevels.StatPlayingLevel();  // sets LastLevelPlayedCount to 1 if the level is new
        attemptNumber = TournamentPref.LastLevelPlayedCount;
    }

    /// <summary>Called when the level starts. Shows the player what they get for a win at this attempt.</summary>
    public void ShowPossibleReward()
    {
        if (TournamentLogic.HasAnySpecialItem) return;  // the message speaks of cups
        Canvas.InFrontOf(parts.Camera, layer: 20).Open(new TournamentLevelMedalView(attemptNumber, MedalForAttempt(attemptNumber), Reward));
    }

    public void SetUpNextAttempt(LevelStartPanelManager panel) => TournamentLevels.SetUpLevelStart(panel);

    /// <summary>Called when the level is won. The reward is saved together with the win.</summary>
    public void Win()
    {
        cupsBeforeWin = TournamentLogic.Cups;
        TournamentLevels.GoToNextLevel();
        if (IsFirstAttempt) TournamentPref.CurrentGoldMedal++;
        AddRewardToScore();
    }

    void AddRewardToScore()
    {
        TournamentLogic.Current.IncreaseScore(Reward - addedReward);
        addedReward = Reward;
    }

    public IEnumerator<Wait> ShowMedals(Canvas canvas) =>
        canvas.Open(new TournamentMedalProgressInLevelUI(DescribePrize(), IsFirstAttempt)).ShowWithAnimations();

    public Prize TakeMainPrize()
    {
        AddRewardToScore();  // the player may have collected more items in the bonus time
        return DescribePrize();
    }

    Prize DescribePrize()
    {
        var picture = itemCollector.IsActive
            ? Board.PiecePictures.GetSpriteByType(Run.Current.Get<SpriteContainer>(), itemCollector.Kind)
            : TournamentLogic.ScorePicture;
        return new(picture, cupsBeforeWin, Reward) { Medal = MedalForAttempt(attemptNumber) };
    }
}
