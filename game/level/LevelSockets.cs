using static Wemble.Foundation.FeaturesType;

namespace Wemble.Level;

/// <summary>
/// Sockets for what happens before and after a level, for the whole run. The sockets of a single attempt are in
/// <see cref="AttemptSockets"/>. Each socket first calls the features in its parentheses, in that order.
/// </summary>
public sealed class LevelSockets
{
    /// <summary>
    /// Makes a small panel that stands beside the pre-level panel, or returns null if the feature has nothing to show. Only the first two
    /// are shown.
    /// </summary>
    public Socket<Func<LevelStartPanelManager, Component?>> PanelSections { get; } = new(HotStreak, BeginnersLuck, Sunflower);

    /// <summary>Called when the player taps Play in the pre-level panel, before the level loads.</summary>
    public Socket<Action<LevelStartPanelManager>> PlayChosen { get; } = new(Tournament, RocketTournament, EventCurrency);

    /// <summary>Called when the game was closed or killed in the middle of a level in which the player had made a move.</summary>
    public Socket<Action> LevelInterrupted { get; } = new();
}
