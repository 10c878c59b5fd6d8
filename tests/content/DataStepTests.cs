using Wemble.ContentBuilder;
using Wemble.LocalServices;

namespace Wemble.Tests.Content;

/// <summary>Data files are checked by the classes that the game reads them with.</summary>
public sealed class DataStepTests : ContentTest
{
    [Theory]
    [InlineData("LevelRewardConfig", "{\n\"rewrads\": [] }", ":2: error: 'rewrads' is unknown here")]
    [InlineData("Cohort/Config", """{ "HasOfflineCohort": true, "CurrentOfflineCohort": [{ "name": "A", "chance": 0, "json": "{}" }] }""", "no group can be drawn")]
    [InlineData("BeginnersLuck/Models/Wemble/BeginnersLuckModel", """{ "ms": [], "adah": [] }""", "it needs a weekday")]
    [InlineData("LuckyWheel/Wemble/LuckyWheelTotalConfig", """{ "popupConfigs": [{ "rewardItemAndChance": [] }] }""", "a spin needs eight prizes")]
    [InlineData("DecorationEvent/Wemble/DecorationEventConfig", "{}", "A fair needs an hour")]
    [InlineData("EndlessTreasure/Wemble/EndlessTreasureModel", """{ "treasureConfigs": [{ "normalCardRewards": [{ "t": "Coin", "v": 1 }, { "t": "Coin", "v": 1 }] }] }""", "one coin reward")]
    [InlineData("EndlessTreasure/Wemble/EndlessTreasureModel", """{ "treasureConfigs": [{ "normalCardRewards": [{ "t": 77, "v": 1 }] }] }""", "There is no RewardType '77'")]
    [InlineData("Server/GiftCodes", """[{ "Name": "a", "Spellings": ["a"], "Gift": { "og": 300 } }]""", "'og' is unknown here")]
    [InlineData("Server/StartUp", """{ "update_info": { "current_version_code": 1, "min_version_code": 2, "is_force": true, "text": "" }, "market_info": {} }""", "raise both")]
    [InlineData("GameEconomyConfig", "null", "null is nothing")]
    [InlineData("ShopBundlesAndSingles/SingleModels/Wemble/coins_1", """{ "ord": 1 }""", "it sells nothing")]
    [InlineData("SpecialOffers/Models/Wemble/Offers", """[{ "id": "empty" }]""", "it sells nothing")]
    [InlineData("Cohort/Confic", "{}", "nothing reads this file")]
    public void DataFileThatTheGameCannotUseIsRefused(string file, string json, string message)
    {
        Write($"data/{file}.json", json);
        new DataStep().Build(Context);
        Assert.Contains(message, Assert.Single(Context.Mistakes));
    }

    [Fact]
    public void AGameWithoutHeartsIsRefused()
    {
        string economy = File.ReadAllText(Path.Combine(BuiltContent.Found.Folder, "data/GameEconomyConfig.json"));
        Write("data/GameEconomyConfig.json",
            System.Text.RegularExpressions.Regex.Replace(economy, "\"MaxHeart\": *[0-9]+", "\"MaxHeart\": 0"));
        new DataStep().Build(Context);
        Assert.Contains("nobody can play", Assert.Single(Context.Mistakes));
    }

    [Fact]
    public void ASectionThatTheGameDoesntKnowIsRefused()
    {
        Write("data/AbTest/AbTestRepo.json", """{ "abTestableConfigs": ["own-key"] }""");
        Write("data/AbTest/A.json", """{ "Name": "A", "CohortConfig": { "quick_shp": { "IsOn": true, "Value": 1 }, "own-key": { "IsOn": true, "Value": 1 } }, "MarketData": { "market_info": { "IsOn": true, "Value": { "shop_actve": false } } } }""");
        Write("data/Cohort/Config.json", """{ "CurrentOfflineCohort": [{ "name": "B", "chance": 1, "json": "{\"shop_itmes\":[]}" }] }""");
        new GroupStep().Build(Context);
        Assert.Collection(Context.Mistakes,
            mistake => Assert.Contains("market_info: 'shop_actve' is unknown here; did you mean 'shop_active'", mistake), mistake =>
            Assert.Contains("did you mean 'quick_shop'", mistake), mistake =>
            Assert.Contains("group 'B': no section is called 'shop_itmes'; did you mean 'shop_items'", mistake));
    }
}
