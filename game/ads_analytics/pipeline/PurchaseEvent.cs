using System.Text.Json;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Events about the shop and other pages that sell something: the page was opened, or a purchase has succeeded or failed.
/// </summary>
/// <param name="hasItem">Whether the event reports the product and its price.</param>
public abstract class PurchaseEvent(string name, bool hasItem) : AdjustEvent<PurchaseEventRequirement>($"Purchase/{name}EventConfig")
{
    protected override void SetOwnParameters(AdjustEventData data, PurchaseEventRequirement values, AdjustEventConfig config)
    {
        var purchase = values.PurchaseAdjustData;
        data.ActivityName = config.activityName;
        data.PageType = ToStringValue(purchase.PageType);
        data.PageName = ToStringValue(purchase.PageName);
        bool isLiveOps = purchase.PageSource == PurchasePageSource.LiveOps;
        data.PageSource = isLiveOps ? "liveops" : ToStringValue(purchase.PageSource);  // ToStringValue would make it "live_ops"
        if (!hasItem) return;
        data.ItemName = purchase.SkuName;
        data.ItemCost = purchase.ItemCost;
        SetBoostersAndTools(data, config, values.SinkAndSourceData);
    }

    /// <summary>The name of an enum value in snake case, for example "special_offer".</summary>
    static string ToStringValue<T>(T value) where T : struct, Enum =>
        JsonNamingPolicy.SnakeCaseLower.ConvertName(
            Enum.GetName(value) ?? throw new ArgumentException($"No string value defined for {typeof(T).Name}.{value}"));
}

public sealed class ShopOpenEvent() : PurchaseEvent("ShopOpen", hasItem: false);
public sealed class PurchaseSuccessEvent() : PurchaseEvent("PurchaseSuccess", hasItem: true);
public sealed class PurchaseFailedEvent() : PurchaseEvent("PurchaseFailed", hasItem: true);
