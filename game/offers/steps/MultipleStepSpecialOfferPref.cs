using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>The saved state of the offer in three steps. SAVE: don't change the key names.</summary>
public static class MultipleStepSpecialOfferPref
{
    const string ActiveKey = "special_offer_multiple_active_yalda", ShownKey = "special_offer_multiple_shown_yalda",
        ConvertedKey = "special_offer_multiple_converted_yalda", SkuKey = "special_offer_multiple_sku_yalda",
        CampaignKey = "special_offer_multiple_campaign",
        ActiveTimeKey = "special_offer_multiple_active_time_yalda", FinishedTimeKey = "special_offer_multiple_finished_time_yalda";

    /// <summary>If a stored time is further ahead than this, the clock was wrong, and the time is corrected.</summary>
    static readonly TimeSpan maxTimeAhead = TimeSpan.FromDays(366);

    public static bool IsActive { get => Stored.Bool(ActiveKey); set => Stored.Set(ActiveKey, value); }

    /// <summary>Whether any campaign has ever started. It is only stored: this version of the game doesn't use it.</summary>
    public static bool IsShown { get => Stored.Bool(ShownKey); set => Stored.Set(ShownKey, value); }

    /// <summary>The name of the last campaign that started. Empty if there was none, or if an old version of the game started it.</summary>
    public static string LastCampaignName { get => Stored.Text(CampaignKey) ?? ""; set => Stored.Set(CampaignKey, value); }

    /// <summary>
    /// Whether the player had ever paid when the campaign started. It is stored when it is first read. So a player who buys the first
    /// package still sees the same three packages.
    /// </summary>
    public static bool IsUserConverted
    {
        get
        {
            if (!Stored.Has(ConvertedKey)) IsUserConverted = SODatabase.IsPlayerConverted();
            return Stored.Bool(ConvertedKey);
        }
        set => Stored.Set(ConvertedKey, value);
    }

    /// <summary>When the last campaign began. <see cref="FinishedTime"/> is its end.</summary>
    public static DateTimeOffset? ActiveTime => Stored.EndTime(ActiveTimeKey, maxTimeAhead);
    public static DateTimeOffset? FinishedTime => Stored.EndTime(FinishedTimeKey, maxTimeAhead);

    public static void SetTimes(DateTimeOffset begins, DateTimeOffset ends)
    {
        Stored.Set(ActiveTimeKey, begins);
        Stored.Set(FinishedTimeKey, ends);
    }

    public static bool IsPurchased(string sku) => Stored.Bool(SkuKey + sku);
    public static void SetIsPurchased(string sku) => Stored.Set(SkuKey + sku, true);

    public static void PrepareNewCampaign()
    {
        ClearAll();
        Stored.Delete(ConvertedKey);  // IsUserConverted decides anew which three packages the player sees
    }

    /// <summary>Forgets which packages were bought, so that all of them can be bought again.</summary>
    public static void ClearAll()
    {
        var campaign = MultipleStepCampaign.Current;
        foreach (var step in campaign.ConvertedModels.Concat(campaign.NonConvertedModels))
            Stored.Delete(SkuKey + step.marketSku);
    }
}
