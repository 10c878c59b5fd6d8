using System.Text.RegularExpressions;

namespace Wemble.LocalServices;

/// <summary>
/// Payments in the browser. The game makes a token and opens the page with it. When the player has paid there, the game sends the token to
/// the request "consume", which confirms the payment once.
/// </summary>
sealed partial class WebPaymentFeature : Feature
{
    public const string PagePath = "/payments/zarinpal/pay";

    /// <summary>How long the player has time to pay.</summary>
    static readonly TimeSpan timeToPay = TimeSpan.FromMinutes(30);

    [GeneratedRegex(@"\Ahostdl://[A-Za-z0-9._/?=&-]*\z")] private static partial Regex ValidLinkToGame();
    [GeneratedRegex(@"\A[A-Z0-9]{10}\z")] private static partial Regex ValidToken();

    public override void Map(Routes routes)
    {
        routes.Pages.MapGet(PagePath, ShowOffer);
        routes.Pages.MapPost(PagePath, Decide).DoesHandlerCheckForm = true;
        routes.Open.MapPost("/payments/zarinpal/consume",
            (World world, ConsumeRequest body) => PaymentRecords.InTransaction(world, records => Consume(world, records, body.token)));
    }

    sealed record ConsumeRequest(string packageName, string token);
    sealed record Settings(string skuPrefix);

    static Reply ShowOffer(World world, string sku, string token, string deepLink = "", string errorDeepLink = "", string description = "")
    {
        string prefix = world.Content.Read<Settings>("data/PaymentConfigs/ZarinPal/ZarinPalPaymentConfig").skuPrefix;
        var page = new PaymentPage(world);
        if (!sku.StartsWith(prefix, StringComparison.Ordinal)) return page.Closed(404);
        var product = Product.Of(world, sku[prefix.Length..]);
        if (product == null) return page.Closed(404);

        var payment = PaymentRecords.InTransaction(world, records =>
        {
            var found = GetPayment(world, records, token);
            bool hasProduct = found.Sku != "";  // if not, the page is opened for the first time
            return hasProduct ? found : records.SetProduct(found, product.sku, product.Rial);
        });
        if (payment.Sku != product.sku || payment.State == PaymentState.Closed) return page.Closed(410);
        if (payment.State != PaymentState.Unpaid) return page.Paid(isReload: true);

        string errorLink = errorDeepLink.TrimStart('$');  // games begin this link with a dollar sign
        return page.Offer(product, description, token, deepLink, errorLink);
    }

    /// <summary>Called when the player has chosen to pay or to cancel on the page.</summary>
    static Reply Decide(World world, Request request)
    {
        bool wantsToPay = request.Field("answer") == "pay";
        bool isFormValid = world.Forms.TryToUse(request);  // each form is valid once
        var payment = PaymentRecords.InTransaction(world, records =>
        {
            var found = GetPayment(world, records, request.Field("token") ?? "");
            return isFormValid ? PayOrCancel(records, found, wantsToPay) : found;
        });

        // An old form does no harm if the player has already paid or cancelled. Browsers send it again when the page is reloaded.
        bool isUndecided = payment.State == PaymentState.Unpaid;
        if (!isFormValid && isUndecided) throw Forms.OldFormRefusal;

        var page = new PaymentPage(world);
        bool isPaid = payment.State is PaymentState.Paid or PaymentState.Consumed;
        if (wantsToPay && !isPaid) return page.Closed(status: 410);  // for example because the time to pay is over
        if (!wantsToPay && isPaid) return page.Paid(isReload: !isFormValid);  // too late to cancel

        // The player has paid or cancelled, as chosen on the page. Now the link leads the player back to the game.
        string? linkToGame = request.Field("link");
        if (linkToGame != null && ValidLinkToGame().IsMatch(linkToGame))
        {
            // If this server runs inside the game, the server gives the link to the game. If not, the browser opens the link.
            var giveLinkToGame = world.ReturnFromPaymentPage;
            if (giveLinkToGame == null) return Reply.Redirect(linkToGame);
            giveLinkToGame(linkToGame);
        }
        return isPaid ? page.Paid(isReload: !isFormValid) : page.Closed(status: 200);
    }

    static Payment PayOrCancel(PaymentRecords records, Payment payment, bool wantsToPay)
    {
        bool isForged = payment.Sku == "";  // the page stores the product before it shows the form
        return wantsToPay && !isForged ? records.Pay(payment) : records.Close(payment);
    }

    static object Consume(World world, PaymentRecords records, string token)
    {
        var payment = GetPayment(world, records, token);
        if (payment.State == PaymentState.Paid)
        {
            records.Consume(payment);
            return new { msg = "OK", sku = payment.Sku };
        }
        bool isConsumed = payment.State == PaymentState.Consumed;

        // Payments that are unpaid or closed count as not found.
        return new { msg = isConsumed ? "zarinpal_payment_consumed_before!" : "zarinpal_payment_not_found", sku = payment.Sku };
    }

    /// <summary>
    /// Returns the payment with this token. The first request with a new token opens the payment, and its time begins. This request may
    /// come from the browser or from the game.
    /// </summary>
    static Payment GetPayment(World world, PaymentRecords records, string token)
    {
        if (!ValidToken().IsMatch(token)) throw Refusal.BadRequest;
        var payment = records.ByReference(PaymentRecords.Web, token)
            ?? records.Open(PaymentRecords.Web, buyer: "", sku: "", reference: token, rial: 0);  // the page sets the product
        bool isTooLate = world.Now - payment.Opened >= timeToPay;
        return isTooLate ? records.Close(payment) : payment;
    }
}
