using System.Text.RegularExpressions;

namespace Wemble.LocalServices;

/// <summary>Paying in the browser: a page that takes a token from the game, and the consume that answers for it once.</summary>
sealed partial class WebPaymentFeature : Feature
{
    public const string PagePath = "/payments/zarinpal/pay";

    static readonly TimeSpan staysOpen = TimeSpan.FromMinutes(30);

    [GeneratedRegex(@"\Ahostdl://[A-Za-z0-9._/?=&-]*\z")] private static partial Regex GamesLink();
    [GeneratedRegex(@"\A[A-Z0-9]{10}\z")] private static partial Regex Token();

    public override void Map(Routes routes)
    {
        routes.Pages.MapGet(PagePath, Offer);
        routes.Pages.MapPost(PagePath, Decide).TakesFormsAgain = true;
        routes.Open.MapPost("/payments/zarinpal/consume", (World world, Consumed named) => Books.Of(world, books => Consume(world, books, named.token)));
    }

    sealed record Consumed(string packageName, string token);
    sealed record Settings(string skuPrefix);

    static Reply Offer(World world, string sku, string token, string deepLink = "", string errorDeepLink = "", string description = "")
    {
        string prefix = world.Content.Read<Settings>("data/PaymentConfigs/ZarinPal/ZarinPalPaymentConfig").skuPrefix;
        var page = new PaymentPage(world);
        if (!sku.StartsWith(prefix, StringComparison.Ordinal) || Product.Of(world, sku[prefix.Length..]) is not { } product) return page.Closed(404);
        var payment = Books.Of(world, books => Of(world, books, token) is var known && known.Sku == "" ? books.Name(known, product.sku, product.Rial) : known);
        if (payment.Sku != product.sku || payment.State == PaymentState.Closed) return page.Closed(410);
        // Games write a dollar sign in front of the second link.
        return payment.State == PaymentState.Unpaid ? page.Offer(product, description, token, deepLink, errorDeepLink.TrimStart('$')) : page.Paid(isNews: false);
    }

    /// <summary>A page that is loaded anew posts its form once more: that changes nothing, and leads back to the game as before.</summary>
    static Reply Decide(World world, Request request)
    {
        bool pays = request.Field("answer") == "pay", isNews = world.Forms.Take(request);
        var payment = Books.Of(world, books => Of(world, books, request.Field("token") ?? "") is var known && !isNews ? known : pays && known.Sku != "" ? books.Pay(known) : books.Close(known));
        if (payment.State == PaymentState.Unpaid) throw Forms.IsOld;
        var page = new PaymentPage(world);
        bool isPaid = payment.State != PaymentState.Closed;
        if (isPaid == pays && request.Field("link") is { } link && GamesLink().IsMatch(link))
        {
            if (world.HandLinkToGame == null) return Reply.Redirect(link);
            world.HandLinkToGame(link);
        }
        return isPaid ? page.Paid(isNews) : page.Closed(pays ? 410 : 200);
    }

    static object Consume(World world, Books books, string token)
    {
        var payment = Of(world, books, token);
        books.Consume(payment);
        string msg = payment.State switch
        {
            PaymentState.Paid => "OK",
            PaymentState.Consumed => "zarinpal_payment_consumed_before!",
            _ => "zarinpal_payment_not_found",
        };
        return new { msg, sku = payment.Sku };
    }

    /// <summary>Its time runs from whoever names the token first.</summary>
    static Payment Of(World world, Books books, string token)
    {
        if (!Token().IsMatch(token)) throw Refusal.BadRequest;
        var payment = books.ByReference(Books.Web, token) ?? books.Open(Books.Web, "", "", token, 0);
        return world.Now - payment.Opened >= staysOpen ? books.Close(payment) : payment;
    }
}
