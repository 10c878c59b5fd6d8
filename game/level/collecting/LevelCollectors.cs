using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Counts what the player collects in this attempt for the running contests and events. The features read it when the level is won.
/// </summary>
public sealed class LevelCollectors : Component
{
    readonly LevelParts parts;
    readonly KindCollector rocketTournament, tournament;

    public LevelCollectors(LevelParts parts)
    {
        this.parts = parts;
        var settings = CoreContainer.GameLevelController;
        var kindForRocketTournament = settings.IsCollectItemModeForRocketTournamentActive
            ? settings.GetCollectItemTypesForRocketTournament.FirstOrDefault()
            : ItemType.None;
        var kindForTournament = settings.TournamentHasItemType ? settings.TournamentItemType : ItemType.None;

        rocketTournament = new(parts.Grid, kindForRocketTournament);
        tournament = new(parts.Grid, kindForTournament);
        Currency = new(parts.Grid);
        parts.Grid.Collectors.Add(rocketTournament);
        parts.Grid.Collectors.Add(tournament);
        parts.Grid.Collectors.Add(Currency);
        Shared<Core>.Put(this);  // so that CoreContainer finds it while this level is open
    }

    public ItemCurrencyCollector Currency { get; }
    public KindCollector RocketTournament => rocketTournament;
    public KindCollector Tournament => tournament;
    public int CurrencyCollectedCount => Currency.CurrencyCollectedCount;

    protected override void Enabled()
    {
        parts.Grid.LevelBuilder.TileCreated += Currency.OnTileCreated;
        parts.Bonus.Began += OnBonusTimeBegan;
        parts.Level.GivenUp += OnGivenUp;
    }

    protected override void Disabled()
    {
        parts.Grid.LevelBuilder.TileCreated -= Currency.OnTileCreated;
        parts.Bonus.Began -= OnBonusTimeBegan;
        parts.Level.GivenUp -= OnGivenUp;
    }

    /// <summary>
    /// Only the rocket tournament stops counting here. The other tournament also counts what is cleared in the bonus time.
    /// </summary>
    void OnBonusTimeBegan() => rocketTournament.IsBonusTime = true;

    void OnGivenUp()
    {
        rocketTournament.ClearCollectedItem();
        tournament.ClearCollectedItem();
    }
}
