using System.Globalization;

namespace Wemble.Shop;

/// <summary>
/// Tells the payment code when the player comes back from the browser: by a link, or because the game's window gets the focus again.
/// <see cref="OpenUrlForPurchase"/> and what follows it are only for the older <see cref="ZarinpalMarket"/>.
/// </summary>
public sealed class DeepLinkUtility
{
    const string DeepLinkParameterKey = "purchasedSkuAndDate", SkuAndPurchaseDateSeparator = "_SEPARATOR_";
    const int ConsumeRetries = 3;

    readonly Run run;

    /// <summary>The callback of the last <see cref="OpenUrlForPurchase"/>.</summary>
    Action<string>? onCompleted;

    public DeepLinkUtility(Run run)
    {
        this.run = run;
        run.Get<Device>().LinkArrived += OnLinkArrived;
    }

    public event Action<string>? onDeepLinkRecived;
    public event Action<bool>? FocusChanged;

    /// <summary>Whether the player is looking at another window. It may be the browser or a store's window.</summary>
    public bool IsPlayerInAnotherWindow { get; private set; }

    void OnLinkArrived(string link)
    {
        run.Note($"[DeepLinkUtility]: on deepLinkActivated: {link}");
        onCompleted?.Invoke(link);
        onDeepLinkRecived?.Invoke(link);
    }

    internal void OnFocusChanged(bool hasFocus)
    {
        IsPlayerInAnotherWindow = !hasFocus;
        FocusChanged?.Invoke(hasFocus);
    }

    /// <param name="completed">Called with the link that brings the player back.</param>
    /// <returns>False if no browser has opened.</returns>
    public bool OpenUrlForPurchase(string sku, string token, Action<string> completed)
    {
        onCompleted = completed;
        var config = ZarinPalPaymentConfig.Current;
        string returnLink = config.ReturnLink();
        string skuAndDate = $"{sku}{SkuAndPurchaseDateSeparator}{run.Clock.Utc.ToFileTime()}";
        string successLink = $"{returnLink}?{DeepLinkParameterKey}={skuAndDate}";
        string errorLink = $"{returnLink}?hasError=true";
        string page = config.PaymentPage(successLink, errorLink, sku, uuid: GeneralSettingPref.GetPublicId(), token);
        return ZarinPalPaymentConfig.Open(page);
    }

    /// <returns>An empty sku and 0 if the link comes from somewhere else.</returns>
    public static (string Sku, long Time) GetPurchasedSkuAndPurchaseTimeFromLink(string link)
    {
        const string queryStart = $"{DeepLinkParameterKey}=";
        if (link.Split('?', 2) is not [_, var query]) return ("", 0);
        if (!query.StartsWith(queryStart, StringComparison.Ordinal)) return ("", 0);
        if (query[queryStart.Length..].Split(SkuAndPurchaseDateSeparator) is not [var sku, var time]) return ("", 0);
        return long.TryParse(time, CultureInfo.InvariantCulture, out long fileTime) ? (sku, fileTime) : ("", 0);
    }

    /// <summary>
    /// Consumes a payment. <paramref name="onSuccess"/> is called if it worked, <paramref name="onFailed"/> if the payment had been
    /// consumed before. If it wasn't paid, or the service doesn't answer, neither is called.
    /// </summary>
    public static async Task consumePayment(string token, Action onSuccess, Action onFailed)
    {
        var statusBefore = PaymentStatus.Unknown;
        for (int tries = 0; tries <= ConsumeRetries && statusBefore == PaymentStatus.Unknown; tries++)
            statusBefore = await ZarinPalPaymentConfig.Current.Consume(token, TimeSpan.FromSeconds(20));
        if (statusBefore == PaymentStatus.Paid) onSuccess();
        else if (statusBefore == PaymentStatus.Consumed) onFailed();
    }
}
