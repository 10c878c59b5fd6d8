namespace Wemble.Events;

/// <summary>SAVE: the numbers.</summary>
public enum CurrencyType { None = 0, NowruzBlossom = 10, TournamentShowdown = 20, PinkFlower = 30 }

/// <summary>content/data/CurrencyCollectionConfigs/.</summary>
public sealed record CurrencyCollectionConfig(CurrencyType type, string sprite);

/// <param name="chanceOfSpawningCurrency">In percent, for each new tile.</param>
public sealed record DecorationCurrencyCollectionData(DifficultyUi levelDifficulty, int chanceOfSpawningCurrency, int maxCountOfCurrency);

/// <summary>What levels drop during the fair, and how much of it.</summary>
public sealed class DecorationEventCurrencyConfig
{
    public CurrencyType currencyType;
    public List<DecorationCurrencyCollectionData> currencyCollectionData = [];

    /// <summary>Null: the game doesn't know this currency.</summary>
    public CurrencyCollectionConfig? FindLook() =>
        Run.Current.Get<Assets>().LoadAll<CurrencyCollectionConfig>("data/CurrencyCollectionConfigs").FirstOrDefault(known => known.type == currencyType);

    /// <summary>Until the game ends, also where the fair closes before that.</summary>
    /// <param name="drops">False: it is only shown. There is nothing left to buy.</param>
    public void SwitchOn(bool drops)
    {
        var run = Run.Current;
        if (FindLook() is not { } look)
            run.Note($"error: the currency {currencyType} has no picture in data/CurrencyCollectionConfigs");
        else (MainContainer.CurrencyInfoModel.Sprite, MainContainer.CurrencyInfoModel.IsActive) = (run.Get<Pictures>().Of(look.sprite), drops);
    }

    /// <summary>For the level that is about to load. Without a row it drops nothing.</summary>
    public void SetDrops(DifficultyUi difficulty)
    {
        var (row, drops) = (currencyCollectionData.Find(row => row.levelDifficulty == difficulty), MainContainer.CurrencyCollectionModel);
        (drops.MaxCount, drops.Chance) = (row?.maxCountOfCurrency ?? 0, row?.chanceOfSpawningCurrency ?? 0);
    }
}
