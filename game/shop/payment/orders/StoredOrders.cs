using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Wemble.Shop;

/// <summary>The text of the journal. SAVE: the names.</summary>
/// <param name="Buyer">Names the player at the stores that know no tokens.</param>
sealed partial record StoredOrders(string Buyer, List<Order> Orders)
{
    /// <summary>Products.</summary>
    public List<string> Untold { get; init; } = [];

    /// <summary>Of the last orders that were settled.</summary>
    public List<string> UsedReceipts { get; init; } = [];

    /// <summary>As they were found: a later version of the game may know what to make of them.</summary>
    public List<JsonNode> Unreadable { get; init; } = [];

    [GeneratedRegex("\"Buyer\":\"(\\w+)\"")] private static partial Regex BuyerInText();

    /// <summary>Each order by itself: one that can't be read takes no other with it.</summary>
    public static StoredOrders Read(string text)
    {
        if (Part<JsonNode>(text) is not JsonObject whole) return new(BuyerInText().Match(text) is { Success: true } buyer ? buyer.Groups[1].Value : NewBuyer(), []) { Unreadable = [JsonValue.Create(text)] };
        List<string> Texts(string name) => Part<List<string>>(whole[name]?.ToJsonString()) ?? [];
        var found = new StoredOrders(whole[nameof(Buyer)]?.ToString() ?? NewBuyer(), []) { Untold = Texts(nameof(Untold)), UsedReceipts = Texts(nameof(UsedReceipts)) };
        foreach (var entry in new[] { whole[nameof(Orders)], whole[nameof(Unreadable)] }.OfType<JsonArray>().SelectMany(list => list).OfType<JsonNode>())
            if (Part<Order>(entry.ToJsonString(), wholeLists: true) is { Model.ProductId: not null, Token: not null, Buyer: not null } order) found.Orders.Add(WithStage(order, entry));
            else found.Unreadable.Add(entry.DeepClone());
        return found;
    }

    /// <summary>Older versions kept marks in its place.</summary>
    static Order WithStage(Order order, JsonNode entry)
    {
        bool Is(string mark) => entry[mark]?.GetValueKind() == JsonValueKind.True;
        if (entry[nameof(Order.Stage)] == null)
            order.Stage = Is("IsPaid") ? OrderStage.Moved : order.Receipt != null ? OrderStage.Paid : Is("IsCancelled") ? OrderStage.Left : OrderStage.Asked;
        return order;
    }

    static T? Part<T>(string? text, bool wholeLists = false) where T : class
    {
        try { return text == null ? null : StoredJson.Read<T>(text, wholeLists); }
        catch (JsonException) { return null; }
    }

    public static string NewBuyer() => RandomNumberGenerator.GetHexString(32, lowercase: true);
}
