using System.Text.Json.Nodes;
using static Wemble.ContentBuilder.DataFile;

namespace Wemble.ContentBuilder;

/// <summary>Refuses a fair or a treasure that the game would refuse when it reads them.</summary>
sealed class FairStep : IBuildStep
{
    const string Fair = "data/DecorationEvent/Wemble/DecorationEventConfig.json", Treasure = "data/EndlessTreasure/Wemble/EndlessTreasureModel.json";

    public void Build(Workshop shop)
    {
        shop.Check(Fair, FaultsOfFair);
        shop.Check(Treasure, FaultsOfTreasure);
    }

    public static IEnumerable<string> FaultsOfFair(JsonNode fair)
    {
        if (!Entries(fair["decorationEventNotificationConfig"]?["noitficationHours"]).Any()) yield return "reminders have no hour: add one to \"noitficationHours\"";
        if (!Entries(fair["decorationEventProgressConfig"]?["progressRewards"]).Any()) yield return "the bar has no end: add a gift to \"progressRewards\"";
        foreach (var package in Entries(fair["decorationEventSpecialOfferConfig"]?["rewardShopModel"]))
            if (Count(package["shop_items"], "150") == 0) yield return $"'{package["sku"]}' gives no currency: add a reward of kind 150 to its \"shop_items\"";
    }

    public static IEnumerable<string> FaultsOfTreasure(JsonNode treasure) =>
        from card in Entries(treasure["treasureConfigs"]).Index()
        where card.Item.AsObject().Any(member => Count(member.Value, "Coin") > 1)
        select $"card {card.Index + 1} has two coin rewards: make them one";

    static int Count(JsonNode? rewards, string type) => Entries(rewards).Count(reward => (reward["t"] ?? reward["type"])?.ToString() == type);
}
