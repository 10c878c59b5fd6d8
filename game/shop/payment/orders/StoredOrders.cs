using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;

namespace Wemble.Shop;

/// <summary>The journal of orders as it is saved. SAVE: don't change the names.</summary>
/// <param name="Buyer">Identifies the player at stores that know no order tokens.</param>
sealed partial record StoredOrders(string Buyer, List<Order> Orders)
{
    const string UnseenProductsKey = "Untold";

    // Old versions saved these flags instead of the stage. "IsPaid" was only set for goods that the player had lost and had to get again.
    const string GiveGoodsAgainFlag = "IsPaid", UnpaidFlag = "IsCancelled";

    /// <summary>Products that were settled a moment ago. The player may not have been told about them yet.</summary>
    [JsonPropertyName(UnseenProductsKey)] public List<string> UnseenProducts { get; init; } = [];

    /// <summary>The receipts of the last settled orders. A receipt must not be used twice.</summary>
    public List<string> UsedReceipts { get; init; } = [];

    /// <summary>
    /// Orders that this version of the game can't read. They are kept as they are, because a later version may be able to read them.
    /// </summary>
    public List<JsonNode> Unreadable { get; init; } = [];

    /// <summary>Reads each order separately, so that an unreadable order doesn't affect the others.</summary>
    public static StoredOrders Read(string text)
    {
        if (TryRead<JsonNode>(text) is not JsonObject journal) return ReadDamaged(text);

        string buyer = journal[nameof(Buyer)]?.ToString() ?? NewBuyerId();
        var result = new StoredOrders(buyer, [])
        {
            UnseenProducts = ReadTexts(UnseenProductsKey),
            UsedReceipts = ReadTexts(nameof(UsedReceipts)),
        };

        // Entries that couldn't be read at an earlier start are tried again.
        var lists = new[] { journal[nameof(Orders)], journal[nameof(Unreadable)] }.OfType<JsonArray>();
        var entries = lists.SelectMany(list => list).OfType<JsonNode>();
        foreach (var entry in entries)
        {
            var order = TryRead<Order>(entry.ToJsonString(), refuseNullItems: true);
            if (order is { Model.ProductId: not null, Token: not null, Buyer: not null })
            {
                bool hasStage = entry[nameof(Order.Stage)] != null;
                if (!hasStage) order.Stage = StageFromOldFlags(order, entry);
                result.Orders.Add(order);
            }
            else result.Unreadable.Add(entry.DeepClone());
        }
        return result;

        List<string> ReadTexts(string name) => TryRead<List<string>>(journal[name]?.ToJsonString()) ?? [];
    }

    /// <summary>Keeps the whole text as one unreadable entry, and tries to find at least the buyer in it.</summary>
    static StoredOrders ReadDamaged(string text)
    {
        var match = BuyerInText().Match(text);
        string buyer = match.Success ? match.Groups[1].Value : NewBuyerId();
        return new(buyer, []) { Unreadable = [JsonValue.Create(text)] };
    }

    [GeneratedRegex("\"Buyer\":\"(\\w+)\"")] private static partial Regex BuyerInText();

    /// <summary>Finds the stage of an order from an old version of the game, which saved flags instead of the stage.</summary>
    static OrderStage StageFromOldFlags(Order order, JsonNode entry)
    {
        if (HasFlag(GiveGoodsAgainFlag)) return OrderStage.GiveGoodsAgain;
        if (order.Receipt != null) return OrderStage.Paid;
        if (HasFlag(UnpaidFlag)) return OrderStage.Unpaid;
        return OrderStage.PaymentUnknown;

        bool HasFlag(string name) => entry[name]?.GetValueKind() == JsonValueKind.True;
    }

    /// <returns>Null if the text can't be read.</returns>
    static T? TryRead<T>(string? text, bool refuseNullItems = false) where T : class
    {
        try { return text == null ? null : StoredJson.Read<T>(text, refuseNullItems); }
        catch (JsonException) { return null; }
    }

    public static string NewBuyerId() => RandomNumberGenerator.GetHexString(32, lowercase: true);
}
