using static Wemble.Foundation.FeaturesType;

namespace Wemble.Level;

/// <summary>Where features join what comes before and after a level. For the attempt itself: <see cref="LevelStakes"/>.</summary>
public sealed class LevelSockets
{
    /// <summary>Makes a small panel beside the pre-level panel; null: not now. There is room for two.</summary>
    public Socket<Func<LevelStartPanelManager, Component?>> PanelSections { get; } = new(HotStreak, BeginnersLuck, Sunflower);

    /// <summary>The panel's Play was tapped, and the level is about to load.</summary>
    public Socket<Action<LevelStartPanelManager>> PlayChosen { get; } = new(Tournament, RocketTournament, EventCurrency);

    /// <summary>The game ended in a level, after a move.</summary>
    public Socket<Action> BrokenOff { get; } = new();
}
