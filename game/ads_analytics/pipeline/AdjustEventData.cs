using System.Globalization;

namespace Wemble.AdsAnalytics;

/// <summary>The parameters of one event for Adjust. Each event is sent with all of them, even if it sets only a few.</summary>
public sealed class AdjustEventData
{
    public string Token = "";
    public string? LiveOpsType, FeatureName, LiveOpsName, FlagType, FlagName, GeneralType, GeneralName;
    public int? LiveOpsNumber, LiveOpsPreStartTime, LiveOpsEndTime, LiveOpsDeadlineTime, LiveOpsDuration, LiveOpsPostActivation,
        LiveOpsMinVersion, FlagStep, FlagAmount;
    public string? PageType, PageNumber, PageName, PageSource, ItemType, ItemName, ActivityType, ActivityName, ActivitySource;
    public int? ItemLvl, ActivityStep, StateLevel, MarketId, SkuExchangeRate;
    public double? ItemCost;

    /// <summary>What the player gains or spends. TransitionID is a <see cref="SinkOrSourceState"/>.</summary>
    public int TransitionID, AmountCoin, AmountStar, AmountHeart;

    /// <summary>What the player has.</summary>
    public int PlayerLevel, CurrencyCoin, CurrencyStar, CurrencyHeart;

    public int SkuPrice;
    public string? MWUserName, NakamaUserName, CohortVersion, ServerVersion, SkuName, SkuType;

    /// <summary>The names and amounts of up to eight items.</summary>
    public (string? Item, int? Amount)[] SkuCurrencies { get; } = new (string?, int?)[8];

    /// <summary>The parameters as they are sent. SAVE: the service relies on their names and their order.</summary>
    public (string Name, object? Value)[] CallbackParameters() =>
    [
        ("liveops_type", LiveOpsType), ("feature_name", FeatureName), ("liveops_name", LiveOpsName),
        ("liveops_number", Text(LiveOpsNumber)),
        ("liveops_prestarttime", Text(LiveOpsPreStartTime)), ("liveops_endtime", Text(LiveOpsEndTime)),
        ("liveops_deadlinetime", Text(LiveOpsDeadlineTime)),
        ("liveops_duration", Text(LiveOpsDuration)), ("liveops_postactivation", Text(LiveOpsPostActivation)),
        ("liveops_minversion", Text(LiveOpsMinVersion)),
        ("flag_type", FlagType), ("flag_name", FlagName), ("flag_step", Text(FlagStep)), ("flag_amount", Text(FlagAmount)),
        ("general_type", GeneralType), ("general_name", GeneralName),
        ("page_type", PageType), ("page_number", PageNumber), ("page_name", PageName), ("page_source", PageSource),
        ("item_type", ItemType), ("item_lvl", Text(ItemLvl)), ("item_name", ItemName), ("item_cost", Text(ItemCost)),
        ("activity_type", ActivityType), ("activity_step", Text(ActivityStep)), ("activity_name", ActivityName),
        ("activity_source", ActivitySource),
        ("transaction_id", Text(TransitionID)), ("amount1", Text(AmountCoin)), ("amount2", Text(AmountStar)),
        ("amount4", Text(AmountHeart)),
        ("match_id", MWUserName), ("nakama_username", NakamaUserName), ("player_level", Text(PlayerLevel)),
        ("state_level", Text(StateLevel)),
        ("currency1_0", Text(CurrencyCoin)), ("currency2_0", Text(CurrencyStar)), ("currency5_0", Text(CurrencyHeart)),
        ("cohort_version", CohortVersion), ("server_version", ServerVersion), ("market_id", Text(MarketId)),
        ("sku_name", SkuName), ("sku_type", SkuType), ("sku_price", Text(SkuPrice)), ("sku_exchange_rate", Text(SkuExchangeRate)),
        .. SkuCurrencies.SelectMany((sku, i) => new (string, object?)[]
        {
            ($"sku_currency_item{i + 1}", sku.Item), ($"sku_currency{i + 1}_amount", Text(sku.Amount)),
        }),
    ];

    static string Text(IFormattable? number) => number?.ToString(null, CultureInfo.InvariantCulture) ?? "";
}
