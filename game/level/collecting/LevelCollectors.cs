using Wemble.Board;

namespace Wemble.Level;

/// <summary>
/// Counts what the player collects in this attempt for the running contests and events. The features read it when the level is won.
/// </summary>
public sealed class LevelCollectors : Component
{
    readonly LevelParts parts;

    public LevelCollectors(LevelParts parts)
    {
        this.parts = parts;
        var settings = CoreContainer.GameLevelController;
        var kindForRocketTournament = settings.IsCollectItemModeForRocketTournamentActive
            ? settings.GetCollectItemTypesForRocketTournament.FirstOrDefault()
            : ItemType.None;
        var kindForTournament = settings.TournamentHasItemType ? settings.TournamentItemType : ItemType.None;

        RocketTournament = new(parts.Grid, kindForRocketTournament);
        Tournament = new(parts.Grid, kindForTournament);
        Currency = new(parts.Grid);
        parts.Grid.Collectors.Add(RocketTournament);
        parts.Grid.Collectors.Add(Tournament);
        parts.Grid.Collectors.Add(Currency);
        Shared<Core>.Put(this);  // so that CoreContainer finds it while this level is open
    }

    public KindCollector RocketTournament { get; }

    /// <summary>Counts for the Champions' Contest.</summary>
    public KindCollector Tournament { get; }
    public ItemCurrencyCollector Currency { get; }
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

    /// <summary>Only the rocket tournament stops counting. The Champions' Contest also counts items that the bonus time clears.</summary>
    void OnBonusTimeBegan() => RocketTournament.IsBonusTime = true;

    void OnGivenUp()
    {
        RocketTournament.ClearCollectedItem();
        Tournament.ClearCollectedItem();
    }
}
