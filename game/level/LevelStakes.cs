using static Wemble.Foundation.FeaturesType;

namespace Wemble.Level;

/// <summary>
/// What features have riding on one attempt at a level. They plug in when <see cref="LevelScene.Built"/> is told; makers answer null
/// for "not now".
/// </summary>
public sealed class LevelStakes
{
    /// <summary>Time to lay free specials: after the chosen ones, before the board starts.</summary>
    public Socket<Action> Boosters { get; } = new();

    public Socket<Action> Begun { get; } = new(SeasonPass, MiniSeasonPass, Tournament);

    /// <summary>At the last target, before the level's own reward is owed.</summary>
    public Socket<Action> Won { get; } = new(HotStreak, BeginnersLuck, Tournament);

    /// <summary>The win's dialog is over and its coins are in the stock.</summary>
    public Socket<Action> PaidOut { get; } = new(RocketTournament, Tournament, EventCurrency);

    /// <summary>Lost for good: given up after a loss, or left after a move.</summary>
    public Socket<Action> GivenUp { get; } = new(Tournament, SeasonPass, MiniSeasonPass, HotStreak, BeginnersLuck);

    /// <summary>Stands in the corner of the reward screen while no film is offered there; the first answer counts.</summary>
    public Socket<Func<Component?>> WinCorner { get; } = new();

    /// <summary>They follow the reward and its flight.</summary>
    public Socket<Func<BaseWinStep?>> WinSteps { get; } = new(HotStreak, PiggyBank, Sunflower, BeginnersLuck);

    /// <summary>What giving up would cost besides the heart.</summary>
    public Socket<Func<LoseNotice?>> LoseNotices { get; } =
        new(RocketTournament, Tournament, EventCurrency, HotStreak, BeginnersLuck, SeasonPass, MiniSeasonPass);

    /// <summary>Beside the dialog of a player who begins to give up; the first answer counts.</summary>
    public Socket<Func<Component?>> LoseCards { get; } = new(MiniSeasonPass, SeasonPass);

    /// <summary>In the question before a level is left, in place of the open targets; the first answer counts. Closing the game takes it too.</summary>
    public Socket<Func<LoseNotice?>> QuitNotices { get; } = new();

    /// <summary>There too, a line each: what else would be gone.</summary>
    public Socket<Func<LoseNotice?>> QuitLines { get; } = new();

    /// <summary>An answer takes the level's plaque at first; the caption comes back when none says true any more.</summary>
    public Socket<Func<bool?>> CaptionWaits { get; } = new();

    /// <summary>What stands on the plaque meanwhile.</summary>
    public Socket<Func<Component?>> PlaqueMedals { get; } = new(SeasonPass, MiniSeasonPass);

    /// <summary>The lose dialog offers a card for five more moves, on this button.</summary>
    public Socket<Action<Component>> MoveCardOffered { get; } = new();

    /// <summary>Streaks of wins count: the difficulty goes by other rows then.</summary>
    public Socket<Func<bool>> HasStreak { get; } = new();

    /// <summary>The lose dialog offers the player's cards for five more moves.</summary>
    public Socket<Func<bool>> TakesMoveCards { get; } = new();

    public Socket<Func<IContest?>> Contest { get; } = new();
}

/// <summary>The tournament that a level is played for.</summary>
public interface IContest
{
    /// <summary>It counts its own levels, whichever boards it plays.</summary>
    int LevelNumber { get; }

    /// <summary>Tells the pre-level panel what the next try plays.</summary>
    void SetUpNextAttempt(LevelStartPanelManager panel);

    /// <summary>What giving up would cost there; null: nothing.</summary>
    LoseNotice? Notice { get; }

    /// <summary>Between the cheer and the bonus time.</summary>
    IEnumerator<Wait> ShowMedals(Canvas board);

    /// <summary>The win's score, which the dialog shows in place of the star.</summary>
    Prize TakeMainPrize();
}
