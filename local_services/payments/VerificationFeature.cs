namespace Wemble.LocalServices;

/// <summary>Confirms purchases: the game asks this service whether a receipt is real before it consumes the purchase.</summary>
sealed class VerificationFeature : Feature
{
    public override void Map(Routes routes)
    {
        routes.Open.MapPost("/payments/myket/verify", VerifyMyket);
        routes.Open.MapGet("/payments/hillapay/verify", VerifyHillapay);
        routes.Open.MapGet("/payments/bazaar/{sku}/token/{token}", (World world, string sku, string token) =>
            Confirm(FindPaid(world, PaymentRecords.Bazaar, token, sku)));
    }

    sealed record MyketPurchase(string market_name, string package_name, string transaction_id, string sku);
    sealed record MyketSettings(string storeToken);

    /// <summary>Tells the game whether a purchase from the store Myket is paid, and whether it is consumed already.</summary>
    static object VerifyMyket(World world, Request request, MyketPurchase purchase)
    {
        string token = world.Content.Read<MyketSettings>("data/PaymentConfigs/Myket/MyketPaymentConfig").storeToken;
        if (!World.AreSameSecrets(request.Header("Authorization") ?? "", $"Token {token}")) throw Refusal.NotSignedIn;
        var payment = FindPaid(world, PaymentRecords.Myket, purchase.transaction_id, purchase.sku);
        return new
        {
            transaction_id = payment.Receipt,
            consumption_state = payment.State == PaymentState.Consumed ? 1 : 0,
            purchase_state = 0,  // paid
            developer_payload = "",
        };
    }

    static object VerifyHillapay(World world, string orderId, string transactionId, string skuName)
    {
        var payment = FindPaid(world, PaymentRecords.Hillapay, transactionId, skuName);
        return payment.Reference == orderId ? Confirm(payment) : throw Refusal.NotFound;
    }

    /// <summary>Finds a payment that is paid, and perhaps consumed already.</summary>
    static Payment FindPaid(World world, string store, string receipt, string sku)
    {
        var payment = PaymentRecords.InTransaction(world, records => records.ByReceipt(store, receipt));
        bool isPaid = payment is { State: PaymentState.Paid or PaymentState.Consumed };
        return isPaid && payment!.Sku == sku ? payment : throw Refusal.NotFound;
    }

    /// <summary>Tells the game whether a paid purchase can still be consumed.</summary>
    static object Confirm(Payment payment)
    {
        const int alreadyConsumed = 409;  // by this HTTP status the game knows that the purchase was consumed
        if (payment.State == PaymentState.Consumed) throw new Refusal(alreadyConsumed, "Server/BadRequest");
        return new
        {
            msg = "ok",
            // The zeros mean "not consumed" and "paid".
            data = new { success = true, token = payment.Receipt, consumptionState = 0, purchaseState = 0, developerPayload = "" },
        };
    }
}
