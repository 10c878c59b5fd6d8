using Wemble.Board;

namespace Wemble.Level;

/// <summary>What a level brings beside its reward, to the contests and the event that run: only a win counts.</summary>
public sealed class LevelCollectors : Component
{
    readonly LevelParts parts;
    readonly KindCollector rocketTournament, tournament;

    public LevelCollectors(LevelParts parts)
    {
        this.parts = parts;
        var asked = CoreContainer.GameLevelController;
        rocketTournament = new(parts.Grid, asked.IsCollectItemModeForRocketTournamentActive ? asked.GetCollectItemTypesForRocketTournament.FirstOrDefault() : ItemType.None);
        tournament = new(parts.Grid, asked.TournamentHasItemType ? asked.TournamentItemType : ItemType.None);
        Currency = new(parts.Grid);
        foreach (var collector in new ICollector[] { rocketTournament, tournament, Currency }) parts.Grid.Collectors.Add(collector);
        Shared<Core>.Put(this);
    }

    public ItemCurrencyCollector Currency { get; }
    public KindCollector RocketTournament => rocketTournament;
    public KindCollector Tournament => tournament;
    public int CurrencyCollectedCount => Currency.CurrencyCollectedCount;

    protected override void Enabled()
    {
        parts.Grid.LevelBuilder.TileMade += Currency.TileMade;
        parts.Bonus.Began += BonusTimeBegan;
        parts.Level.GivenUp += Forget;
    }

    protected override void Disabled()
    {
        parts.Grid.LevelBuilder.TileMade -= Currency.TileMade;
        parts.Bonus.Began -= BonusTimeBegan;
        parts.Level.GivenUp -= Forget;
    }

    /// <summary>The other tournament goes on counting.</summary>
    void BonusTimeBegan() => rocketTournament.IsBonusTime = true;

    void Forget()
    {
        rocketTournament.ClearCollectedItem();
        tournament.ClearCollectedItem();
    }
}
