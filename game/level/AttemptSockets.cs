using static Wemble.Foundation.FeaturesType;

namespace Wemble.Level;

/// <summary>
/// The sockets of one level attempt. Features add their plugs while <see cref="LevelScene.Built"/> is raised, to learn how the attempt
/// goes and to show what the player can win or lose with it. A plug that returns null has nothing to show. Each socket first calls the
/// features in its parentheses, in that order.
/// </summary>
public sealed class AttemptSockets
{
    /// <summary>Called when a feature may put free boosters on the board, after those that the player chose.</summary>
    public Socket<Action> FreeBoosters { get; } = new();

    /// <summary>Called when the board is built, just before it starts to run.</summary>
    public Socket<Action> Begun { get; } = new(SeasonPass, MiniSeasonPass, Tournament);

    /// <summary>Called when the last target is reached, before the level's own reward is recorded.</summary>
    public Socket<Action> Won { get; } = new(HotStreak, BeginnersLuck, Tournament);

    /// <summary>Called when the win dialog has closed and its reward is in the stock.</summary>
    public Socket<Action> PaidOut { get; } = new(RocketTournament, Tournament, EventCurrency);

    /// <summary>Called when the attempt has finally failed: the player gave up after a loss, or left the level after a move.</summary>
    public Socket<Action> GivenUp { get; } = new(Tournament, SeasonPass, MiniSeasonPass, HotStreak, BeginnersLuck);

    /// <summary>
    /// Makes the card in the lower left corner of the win dialog, shown once no rewarded video is offered. The first card counts.
    /// </summary>
    public Socket<Func<Component?>> WinCorner { get; } = new();

    /// <summary>Makes steps of the win dialog. They follow the steps that show the level's own reward.</summary>
    public Socket<Func<BaseWinStep?>> WinSteps { get; } = new(HotStreak, PiggyBank, Sunflower, BeginnersLuck);

    /// <summary>What the player loses by giving up after a loss, besides the heart. The lose dialog shows each of them once.</summary>
    public Socket<Func<LoseNotice?>> LoseNotices { get; } =
        new(RocketTournament, Tournament, EventCurrency, HotStreak, BeginnersLuck, SeasonPass, MiniSeasonPass);

    /// <summary>Makes the offer beside the lose dialog, shown once the player begins to give up. The first offer counts.</summary>
    public Socket<Func<Component?>> PassOffers { get; } = new(MiniSeasonPass, SeasonPass);

    /// <summary>
    /// What the player loses by leaving a running level. The dialog that asks before leaving shows the first answer in place of the open
    /// targets. The question before the game is closed shows it too.
    /// </summary>
    public Socket<Func<LoseNotice?>> QuitNotices { get; } = new();

    /// <summary>
    /// Whether the <see cref="PlaqueMedals"/> must stay visible, because the feature hasn't explained them yet. Only features that show
    /// such medals answer. Some seconds after all of them have answered false, the level's name takes the medals' place.
    /// </summary>
    public Socket<Func<bool?>> NameWaitsForMedals { get; } = new();

    /// <summary>Makes the medals that a pass shows at the start of the level, in place of the level's name.</summary>
    public Socket<Func<Component?>> PlaqueMedals { get; } = new(SeasonPass, MiniSeasonPass);

    /// <summary>Called when the lose dialog shows the button that uses a card for five more moves. Gets that button.</summary>
    public Socket<Action<Component>> MoveCardOffered { get; } = new();

    /// <summary>Whether an event counts wins in a row now. The dynamic difficulty then uses other thresholds.</summary>
    public Socket<Func<bool>> HasStreak { get; } = new();

    /// <summary>Whether the player may use cards for five more moves after a loss.</summary>
    public Socket<Func<bool>> AllowsMoveCards { get; } = new();

    /// <summary>The tournament that this level is played for, if any.</summary>
    public Socket<Func<IContest?>> Contest { get; } = new();
}

/// <summary>The tournament that a level is played for.</summary>
public interface IContest
{
    /// <summary>The tournament's own number for this level.</summary>
    int LevelNumber { get; }

    /// <summary>After a loss: sets up the pre-level panel for the next attempt.</summary>
    void SetUpNextAttempt(LevelStartPanelManager panel);

    /// <summary>What the player loses in the tournament by giving up. Null if nothing.</summary>
    LoseNotice? LoseNotice { get; }

    /// <summary>After a win: shows the medal that the player has won, before the unused moves become rockets.</summary>
    IEnumerator<Wait> ShowMedals(Canvas canvas);

    /// <summary>
    /// After a win: adds the last points to the score, and returns the prize that the win dialog shows in place of the star.
    /// </summary>
    Prize TakeMainPrize();
}
