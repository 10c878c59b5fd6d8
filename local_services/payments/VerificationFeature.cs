namespace Wemble.LocalServices;

/// <summary>The maker's service that confirms a purchase before the game consumes it.</summary>
sealed class VerificationFeature : Feature
{
    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/payments/myket/verify", VerifyMyket);
        routes.Open.MapGet("/payments/hillapay/verify", (World world, string orderId, string transactionId, string skuName) =>
            Confirm(Paid(world, Books.Hillapay, transactionId, skuName) is var payment && payment.Reference == orderId ? payment : throw Refusal.NotFound));
        routes.Open.MapGet("/payments/bazaar/{sku}/token/{token}", (World world, string sku, string token) => Confirm(Paid(world, Books.Bazaar, token, sku)));
    }

    sealed record MyketPurchase(string market_name, string package_name, string transaction_id, string sku);
    sealed record MyketSettings(string storeToken);

    static object VerifyMyket(World world, Request request, MyketPurchase purchase)
    {
        string token = world.Content.Read<MyketSettings>("data/PaymentConfigs/Myket/MyketPaymentConfig").storeToken;
        if (!World.AreSame(request.Header("Authorization") ?? "", $"Token {token}")) throw Refusal.NotSignedIn;
        var payment = Paid(world, Books.Myket, purchase.transaction_id, purchase.sku);
        return new { transaction_id = payment.Receipt, consumption_state = payment.State == PaymentState.Consumed ? 1 : 0, purchase_state = 0, developer_payload = "" };
    }

    static Payment Paid(World world, string store, string receipt, string sku) =>
        Books.Of(world, books => books.ByReceipt(store, receipt)) is { State: PaymentState.Paid or PaymentState.Consumed } payment && payment.Sku == sku
            ? payment : throw Refusal.NotFound;

    /// <summary>Only the status is read, so one that was consumed must not get a good one.</summary>
    static object Confirm(Payment payment) => payment.State == PaymentState.Paid
        ? new { msg = "ok", data = new { success = true, token = payment.Receipt, consumptionState = 0, purchaseState = 0, developerPayload = "" } }
        : throw new Refusal(409, "Server/BadRequest");
}
