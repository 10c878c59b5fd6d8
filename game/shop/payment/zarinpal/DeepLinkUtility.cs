using System.Globalization;

namespace Wemble.Shop;

/// <summary>Passes on how the player comes back to the game: by a link, or by the window's focus. Below that, the older market's link.</summary>
public sealed class DeepLinkUtility
{
    const string DeepLinkParameterKey = "purchasedSkuAndDate=", SkuAndPurchaseDateSeparator = "_SEPARATOR_";
    const int ConsumeRetries = 3;

    readonly Run run;
    Action<string>? onCompleted;

    public DeepLinkUtility(Run run)
    {
        this.run = run;
        run.Get<Device>().LinkArrived += Relay;
    }

    public event Action<string>? onDeepLinkRecived;
    public event Action<bool>? FocusChanged;

    void Relay(string link)
    {
        run.Note($"[DeepLinkUtility]: on deepLinkActivated: {link}");
        onCompleted?.Invoke(link);
        onDeepLinkRecived?.Invoke(link);
    }

    /// <summary>The player looks at another window: at a store's own, perhaps.</summary>
    public bool IsAway { get; private set; }

    internal void TellFocused(bool now)
    {
        IsAway = !now;
        FocusChanged?.Invoke(now);
    }

    /// <returns>False: no browser has opened.</returns>
    public bool OpenUrlForPurchase(string sku, string token, Action<string> completed)
    {
        onCompleted = completed;
        var config = ZarinPalPaymentConfig.Current;
        string back = config.ReturnLink(), bought = $"{DeepLinkParameterKey}{sku}{SkuAndPurchaseDateSeparator}{run.Clock.Utc.ToFileTime()}";
        return ZarinPalPaymentConfig.Open(config.Link($"{back}?{bought}", $"{back}?hasError=true", sku, GeneralSettingPref.GetShownNumber(), token));
    }

    /// <returns>Empty and 0 for any other link.</returns>
    public static (string Sku, long Time) GetPurchasedSkuAndPurchaseTimeFromLink(string link) =>
        link.Split('?', 2) is [_, var query] && query.StartsWith(DeepLinkParameterKey, StringComparison.Ordinal)
        && query[DeepLinkParameterKey.Length..].Split(SkuAndPurchaseDateSeparator) is [var sku, var time]
        && long.TryParse(time, CultureInfo.InvariantCulture, out long fileTime) ? (sku, fileTime) : ("", 0);

    /// <summary>Neither is told while the service says something else, or nothing.</summary>
    public static async Task consumePayment(string token, Action onSuccess, Action onFailed)
    {
        var state = OrderState.Unknown;
        for (int tries = 0; tries <= ConsumeRetries && state == OrderState.Unknown; tries++)
            state = await ZarinPalPaymentConfig.Current.Consume(token, TimeSpan.FromSeconds(20));
        if (state == OrderState.Paid) onSuccess();
        else if (state == OrderState.Consumed) onFailed();
    }
}
