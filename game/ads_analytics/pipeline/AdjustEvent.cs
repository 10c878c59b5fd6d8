namespace Wemble.AdsAnalytics;

/// <summary>A kind of event: where its configuration lies, and how it fills the record.</summary>
public abstract class AdjustEvent<T>(string configAddress) where T : EventRequirement
{
    public string GetConfigAddress() => configAddress;

    public AdjustEventData SetEventData(T requirement, AdjustEventConfig config)
    {
        var amounts = requirement.SinkAndSourceData;
        var data = AdjustUtilities.BasicData();
        (data.FeatureName, data.Token, data.TransitionID) = (config.featureName, config.token, (int)amounts.SinkOrSourceState);
        (data.AmountCoin, data.AmountStar, data.AmountHeart) = (amounts.CoinAmount, amounts.StarAmount, amounts.HeartAmount);
        Fill(data, requirement, config);
        return data;
    }

    protected abstract void Fill(AdjustEventData data, T requirement, AdjustEventConfig config);

    /// <param name="first">The number of the first item, counted from 1.</param>
    protected static void SetItems(AdjustEventData data, AdjustEventConfig config, int first, params ReadOnlySpan<int> amounts)
    {
        for (int i = 0; i < amounts.Length; i++) data.SkuCurrencies[first - 1 + i] = (config.skuCurrencyItems.ElementAtOrDefault(first - 1 + i), amounts[i]);
    }

    protected static void SetBoosterItems(AdjustEventData data, AdjustEventConfig config, SinkAndSourceData got) =>
        SetItems(data, config, 1, got.RocketAmount, got.BombAmount, got.PinwheelAmount, got.TrowelAmount, got.RakeAmount, got.WaterPipeAmount);
}
