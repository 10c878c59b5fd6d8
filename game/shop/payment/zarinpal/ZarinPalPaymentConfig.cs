using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Shop;

/// <summary>
/// The settings of ZarinPal, the payment service on the web. Also opens its payment page in the browser, and sends the request that
/// consumes a payment.
/// </summary>
sealed class ZarinPalPaymentConfig
{
    const string Mask = "*****";

    static readonly JsonSerializerOptions indented = new() { WriteIndented = true };

    public string hostName = "", baseUrl = "", paymentSubPath = "zarinpal/pay", consumeSubPath = "zarinpal/consume";
    public string description = "", downloadLink = "", market = "", icon = "", skuPrefix = "";

    public static ZarinPalPaymentConfig Current => PaymentConfig.Load<ZarinPalPaymentConfig>("ZarinPal/ZarinPalPaymentConfig");

    static string PackageName => BuildInfo.GetDefault().packagename;

    /// <summary>The link that brings the player from the browser back to the game.</summary>
    public string ReturnLink() => $"{Device.LinkScheme}://{hostName}";

    public static string NewToken() => RandomExtensions.RandomString(10);

    /// <summary>Makes the address of the payment page. Its values aren't escaped, because the service doesn't unescape them.</summary>
    /// <param name="deepLink">The link back to the game after a payment, with its query.</param>
    /// <param name="errorDeepLink">The link back to the game if the player didn't pay.</param>
    public string PaymentPage(string deepLink, string errorDeepLink, string sku, string uuid, string token) =>
        $"{Run.Current.Get<Web>().ForBrowser(ServerAddresses.Of(baseUrl)).AbsoluteUri}{paymentSubPath}"
        + $"?deepLink={deepLink}&errorDeepLink={errorDeepLink}&description={description}&downloadLink={downloadLink}&sku={sku}"
        + $"&market={market}&packageName={PackageName}&icon={icon}&uuid={uuid}&env=prod&token={token}";

    /// <summary>Opens the payment page in the browser. The log shows its address without the player's id and token.</summary>
    /// <param name="failed">Called if no browser has opened, possibly some seconds later.</param>
    /// <returns>False if no browser has opened.</returns>
    public static bool Open(string page, Action? failed = null)
    {
        string publicPart = page[..page.LastIndexOf("&uuid=", StringComparison.Ordinal)];
        Run.Current.Note($"[DeepLinkUtility]: opening link: {publicPart}&uuid={Mask}&env=prod&token={Mask}");
        return Run.Current.Get<Device>().Open(page, failed);
    }

    /// <summary>Consumes the payment that was made with a token.</summary>
    /// <param name="sku">
    /// The product that the order is for. Players can edit the payment page's address and pay for a cheaper product. Then the payment
    /// is invalid for this order.
    /// </param>
    /// <returns>The status that the payment had before this request.</returns>
    public async Task<PaymentStatus> Consume(string token, TimeSpan timeout, string? sku = null)
    {
        var run = Run.Current;
        run.Note("Consume Started");
        try
        {
            string body = JsonSerializer.Serialize(new { packageName = PackageName, token }, indented);
            var address = new Uri(ServerAddresses.Of(baseUrl).AbsoluteUri + consumeSubPath);
            string reply = await run.Get<Web>().PostJson(address, body, timeout);
            run.Note($"Response In Json: {Online.Masks.ForLog(reply)}");
            var replyJson = JsonNode.Parse(reply) as JsonObject;
            var statusBefore = StatusOf(replyJson?["msg"]?.ToString());
            string? paidSku = replyJson?["sku"]?.ToString();
            bool isOtherProduct = sku != null && paidSku != null && paidSku != sku;
            bool isPaid = statusBefore is PaymentStatus.Paid or PaymentStatus.Consumed;
            return isOtherProduct && isPaid ? PaymentStatus.Invalid : statusBefore;
        }
        catch (HttpRequestException e) when (e.StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.NotFound or HttpStatusCode.Gone)
        {
            run.Note("Response Failed");
            return PaymentStatus.Unpaid;  // the service has answered that it knows no such payment
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException or JsonException)
        {
            run.Note("Response Failed");
            return PaymentStatus.Unknown;
        }
    }

    /// <summary>Any message that isn't known here means that the player hasn't paid.</summary>
    static PaymentStatus StatusOf(string? message) => message switch
    {
        null => PaymentStatus.Unknown,
        "OK" => PaymentStatus.Paid,
        "zarinpal_payment_consumed_before!" => PaymentStatus.Consumed,
        _ => PaymentStatus.Unpaid,
    };
}
