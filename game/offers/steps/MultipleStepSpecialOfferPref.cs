using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>SAVE: the key names.</summary>
public static class MultipleStepSpecialOfferPref
{
    const string ActiveKey = "special_offer_multiple_active_yalda", ShownKey = "special_offer_multiple_shown_yalda",
        ConvertedKey = "special_offer_multiple_converted_yalda", SkuKey = "special_offer_multiple_sku_yalda",
        CampaignKey = "special_offer_multiple_campaign",
        ActiveTimeKey = "special_offer_multiple_active_time_yalda", FinishedTimeKey = "special_offer_multiple_finished_time_yalda";

    static readonly TimeSpan year = TimeSpan.FromDays(366);

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>A campaign was started once.</summary>
    public static bool IsShown { get => Stored.Bool(ShownKey); set => Stored.Set(ShownKey, value); }

    /// <summary>The last one that was started; empty where an older version did.</summary>
    public static string Campaign { get => Stored.Text(CampaignKey) ?? ""; set => Stored.Set(CampaignKey, value); }

    /// <summary>Fixed when a campaign first asks: who buys a step keeps their three.</summary>
    public static bool IsUserConverted
    {
        get
        {
            if (!Stored.Has(ConvertedKey)) IsUserConverted = SODatabase.IsPlayerConverted();
            return Stored.Bool(ConvertedKey);
        }
        set => Stored.Set(ConvertedKey, value);
    }

    public static DateTimeOffset? ActiveTime => Stored.EndTime(ActiveTimeKey, year);
    public static DateTimeOffset? FinishedTime => Stored.EndTime(FinishedTimeKey, year);

    public static void SetWindow(DateTimeOffset begins, DateTimeOffset ends)
    {
        Stored.Set(ActiveTimeKey, begins);
        Stored.Set(FinishedTimeKey, ends);
    }

    public static bool IsPurchased(string sku) => Stored.Bool(SkuKey + sku);
    public static void SetIsPurchased(string sku) => Stored.Set(SkuKey + sku, true);

    /// <summary>Who has bought since may see the other three now.</summary>
    public static void ForgetSteps()
    {
        ClearAll();
        Stored.Delete(ConvertedKey);
    }

    /// <summary>Every step can be bought again.</summary>
    public static void ClearAll()
    {
        var campaign = MultipleStepCampaign.Current;
        foreach (var step in campaign.ConvertedModels.Concat(campaign.NonConvertedModels)) Stored.Delete(SkuKey + step.marketSku);
    }
}
