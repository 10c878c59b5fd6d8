namespace Wemble.AdsAnalytics;

/// <summary>
/// One kind of event that is reported to Adjust. The subclass knows where the event's configuration is, and which parameters the event has.
/// </summary>
/// <typeparam name="T">What the caller must know to report the event.</typeparam>
public abstract class AdjustEvent<T>(string configAddress) where T : EventRequirement
{
    public string GetConfigAddress() => configAddress;

    /// <summary>Makes the event's data from what the caller knows and from the event's configuration.</summary>
    public AdjustEventData SetEventData(T values, AdjustEventConfig config)
    {
        var amounts = values.SinkAndSourceData;
        var data = AdjustUtilities.CreateDataAboutPlayer();
        data.FeatureName = config.featureName;
        data.Token = config.token;
        data.TransitionID = (int)amounts.SinkOrSourceState;  // whether the player gains or spends
        data.AmountCoin = amounts.CoinAmount;
        data.AmountStar = amounts.StarAmount;
        data.AmountHeart = amounts.HeartAmount;
        SetOwnParameters(data, values, config);
        string name = GetType().Name.Replace("Event", " Event", StringComparison.Ordinal);
        Run.Current.Note($"{name}: FeatureName set to: {data.FeatureName}, PageNumber: {data.PageNumber}, PageSource: {data.PageSource}, "
            + $"coins: {data.AmountCoin}, stars: {data.AmountStar}, hearts: {data.AmountHeart}");
        return data;
    }

    /// <summary>
    /// Sets the parameters that this kind of event uses. General ones, such as PageNumber, mean something else for each kind.
    /// </summary>
    protected abstract void SetOwnParameters(AdjustEventData data, T values, AdjustEventConfig config);

    /// <summary>Sets some of the event's eight items. Their names come from the event's configuration.</summary>
    /// <param name="firstNumber">Which of the eight items gets the first amount, counted from 1.</param>
    protected static void SetItems(AdjustEventData data, AdjustEventConfig config, int firstNumber, params ReadOnlySpan<int> amounts)
    {
        for (int i = 0; i < amounts.Length; i++)
        {
            int index = firstNumber - 1 + i;
            string? itemName = config.skuCurrencyItems.ElementAtOrDefault(index);
            data.SkuCurrencies[index] = (itemName, amounts[i]);
        }
    }

    protected static void SetBoostersAndTools(AdjustEventData data, AdjustEventConfig config, SinkAndSourceData amounts) =>
        SetItems(data, config, firstNumber: 1,
            amounts.RocketAmount, amounts.BombAmount, amounts.PinwheelAmount,
            amounts.TrowelAmount, amounts.RakeAmount, amounts.WaterPipeAmount);
}
