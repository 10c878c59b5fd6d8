namespace Wemble.Events;

/// <summary>SAVE: don't change the numbers.</summary>
public enum CurrencyType { None = 0, NowruzBlossom = 10, TournamentShowdown = 20, PinkFlower = 30 }

/// <summary>A currency that the game knows, and its picture. The files are in content/data/CurrencyCollectionConfigs/.</summary>
public sealed record CurrencyCollectionConfig(CurrencyType type, string sprite);

/// <summary>How much currency a level of this difficulty drops.</summary>
/// <param name="chanceOfSpawningCurrency">How likely a new tile carries currency, in percent.</param>
public sealed record DecorationCurrencyCollectionData(DifficultyUi levelDifficulty, int chanceOfSpawningCurrency, int maxCountOfCurrency);

/// <summary>Says which currency the levels drop during the fair, and how much of it.</summary>
public sealed class DecorationEventCurrencyConfig
{
    public CurrencyType currencyType;
    public List<DecorationCurrencyCollectionData> currencyCollectionData = [];

    /// <returns>Null if the game doesn't know this currency.</returns>
    public CurrencyCollectionConfig? FindCurrency() =>
        Run.Current.Get<Assets>().LoadAll<CurrencyCollectionConfig>("data/CurrencyCollectionConfigs")
            .FirstOrDefault(currency => currency.type == currencyType);

    /// <summary>
    /// Makes this the currency that levels drop and the map shows. This lasts until the game is closed, even if the fair ends earlier.
    /// </summary>
    public void SwitchOn()
    {
        var run = Run.Current;
        var currency = FindCurrency();
        if (currency == null)
        {
            run.Note($"error: the currency {currencyType} has no picture in data/CurrencyCollectionConfigs");
            return;
        }
        MainContainer.CurrencyInfoModel.Sprite = run.Get<Pictures>().Of(currency.sprite);
        MainContainer.CurrencyInfoModel.IsActive = true;
    }

    /// <summary>
    /// Sets how much currency the next level drops. Called before the level loads. Without an entry for this difficulty, the level drops
    /// none.
    /// </summary>
    public void SetDrops(DifficultyUi difficulty)
    {
        var entry = currencyCollectionData.Find(data => data.levelDifficulty == difficulty);
        var drops = MainContainer.CurrencyCollectionModel;
        drops.MaxCount = entry?.maxCountOfCurrency ?? 0;
        drops.Chance = entry?.chanceOfSpawningCurrency ?? 0;
    }
}
