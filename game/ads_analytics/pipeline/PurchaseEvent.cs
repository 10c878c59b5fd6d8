using System.Text.Json;

namespace Wemble.AdsAnalytics;

/// <summary>A page that sells was opened, or a purchase on it has ended.</summary>
public abstract class PurchaseEvent(string name, bool hasItem) : AdjustEvent<PurchaseEventRequirement>($"Purchase/{name}EventConfig")
{
    protected override void Fill(AdjustEventData data, PurchaseEventRequirement requirement, AdjustEventConfig config)
    {
        var purchase = requirement.PurchaseAdjustData;
        data.ActivityName = config.activityName;
        (data.PageType, data.PageName) = (ToStringValue(purchase.PageType), ToStringValue(purchase.PageName));
        data.PageSource = purchase.PageSource == Foundation.PurchasePageSource.LiveOps ? "liveops" : ToStringValue(purchase.PageSource);
        if (!hasItem) return;
        (data.ItemName, data.ItemCost) = (purchase.SkuName, purchase.ItemCost);
        SetBoosterItems(data, config, requirement.SinkAndSourceData);
    }

    static string ToStringValue<T>(T value) where T : struct, Enum =>
        JsonNamingPolicy.SnakeCaseLower.ConvertName(Enum.GetName(value) ?? throw new ArgumentException($"No string value defined for {typeof(T).Name}.{value}"));
}

public sealed class ShopOpenEvent() : PurchaseEvent("ShopOpen", hasItem: false);
public sealed class PurchaseSuccessEvent() : PurchaseEvent("PurchaseSuccess", hasItem: true);
public sealed class PurchaseFailedEvent() : PurchaseEvent("PurchaseFailed", hasItem: true);
