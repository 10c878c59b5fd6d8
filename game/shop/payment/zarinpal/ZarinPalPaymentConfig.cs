using System.Net;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Wemble.Shop;

/// <summary>The settings of the web payment, and the two ways to its service: the page, and the consume.</summary>
sealed class ZarinPalPaymentConfig
{
    const string Mask = "*****";

    static readonly JsonSerializerOptions indented = new() { WriteIndented = true };

    public string hostName = "", baseUrl = "", paymentSubPath = "zarinpal/pay", consumeSubPath = "zarinpal/consume";
    public string description = "", downloadLink = "", market = "", icon = "", skuPrefix = "";

    public static ZarinPalPaymentConfig Current => PaymentConfig.Load<ZarinPalPaymentConfig>("ZarinPal/ZarinPalPaymentConfig");

    public string ReturnLink() => $"{Device.Scheme}://{hostName}";

    static string PackageName => BuildInfo.GetDefault().packagename;

    public static string NewToken() => RandomExtensions.RandomString(10);

    /// <summary>Nothing in it is escaped: the service reads it so.</summary>
    /// <param name="deepLink">With its query.</param>
    public string Link(string deepLink, string errorDeepLink, string sku, string uuid, string token) =>
        $"{Run.Current.Get<Web>().ForBrowser(ServerAddresses.Of(baseUrl)).AbsoluteUri}{paymentSubPath}?deepLink={deepLink}&errorDeepLink={errorDeepLink}"
        + $"&description={description}&downloadLink={downloadLink}&sku={sku}&market={market}&packageName={PackageName}&icon={icon}&uuid={uuid}&env=prod&token={token}";

    /// <returns>False: no browser has opened.</returns>
    public static bool Open(string link, Action? failed = null)
    {
        Run.Current.Note($"[DeepLinkUtility]: opening link: {link[..link.LastIndexOf("&uuid=", StringComparison.Ordinal)]}&uuid={Mask}&env=prod&token={Mask}");
        return Run.Current.Get<Device>().Open(link, failed);
    }

    /// <summary>The link can be edited in the browser: a token that has paid for something else than the given sku counts as closed.</summary>
    /// <returns><see cref="OrderState.Paid"/>: consumed by this very request.</returns>
    public async Task<OrderState> Consume(string token, TimeSpan atMost, string? sku = null)
    {
        var run = Run.Current;
        run.Note("Consume Started");
        try
        {
            string body = JsonSerializer.Serialize(new { packageName = PackageName, token }, indented);
            string reply = await run.Get<Web>().PostJson(new(ServerAddresses.Of(baseUrl).AbsoluteUri + consumeSubPath), body, atMost);
            run.Note($"Response In Json: {Online.Masks.Over(reply)}");
            var told = JsonNode.Parse(reply) as JsonObject;
            var state = StateOf(told?["msg"]?.ToString());
            bool isAnother = sku != null && told?["sku"]?.ToString() is { } paidFor && paidFor != sku;
            return isAnother && state is (OrderState.Paid or OrderState.Consumed) ? OrderState.Closed : state;
        }
        catch (HttpRequestException e) when (e.StatusCode is HttpStatusCode.BadRequest or HttpStatusCode.NotFound or HttpStatusCode.Gone)
        {
            run.Note("Response Failed");
            return OrderState.Unpaid;
        }
        catch (Exception e) when (e is HttpRequestException or OperationCanceledException or IOException or JsonException)
        {
            run.Note("Response Failed");
            return OrderState.Unknown;
        }
    }

    /// <summary>Services have words of their own for whatever is not paid.</summary>
    static OrderState StateOf(string? message) => message switch
    {
        null => OrderState.Unknown,
        "OK" => OrderState.Paid,
        "zarinpal_payment_consumed_before!" => OrderState.Consumed,
        _ => OrderState.Unpaid,
    };
}
