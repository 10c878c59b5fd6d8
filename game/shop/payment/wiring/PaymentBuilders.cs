namespace Wemble.Shop;

/// <summary>Builds each payment gateway from its settings. To replace a part, use <c>with</c>.</summary>
public static class PaymentBuilders
{
    static StoreSdks Sdks => Run.Current.Get<StoreSdks>();

    public static PaymentConfigurationModel Myket()
    {
        var config = PaymentConfig.Load<PaymentConfig>("Myket/MyketPaymentConfig");
        var billing = Sdks.Myket;
        return new(PaymentMethods.Myket)
        {
            PaymentInitializer = new MyketPaymentInitializer(billing, config.initKey),
            PaymentQueryHandler = new MyketPaymentQueryHandler(billing),
            PaymentPurchaseHandler = new MyketPaymentPurchaseHandler(billing),
            Verifier = new MyketVerifier(config.storeToken, config.verificationBaseUrlV2),
        };
    }

    public static PaymentConfigurationModel ZarinPal() => new(PaymentMethods.ZarinPal)
    {
        PaymentInitializer = new AlwaysReadyInitializer(),
        PaymentPurchaseHandler = new ZarinPalPaymentPurchaseHandler(ZarinPalPaymentConfig.Current, GeneralSettingPref.GetPublicId),
        Priority = 2,  // after Myket, and before Hillapay
    };

    public static PaymentConfigurationModel Hillapay() => new(PaymentMethods.Hilla)
    {
        PaymentInitializer = new AlwaysReadyInitializer(),
        PaymentPurchaseHandler = new HillapayPurchaseHandler(Sdks.Hillapay),
        Verifier = new HillapayPaymentVerifier(PaymentConfig.Load<PaymentConfig>("HillaPay/HillapayPaymentConfig").verificationBaseUrl),
        Priority = 3,
    };

    /// <summary>The game itself never uses this gateway. Only tests and the developers' tools do.</summary>
    public static PaymentConfigurationModel CafeBazaarBilling()
    {
        var config = PaymentConfig.Load<PaymentConfig>("CafeBazaarBilling/CafeBazaarBillingPaymentConfig");
        var gateway = new CafeBazaarBillingGateway(Sdks.Bazaar, config.initKey, config.verificationBaseUrl);
        return new(PaymentMethods.CafeBazaarBilling)
        {
            PaymentInitializer = gateway,
            PaymentQueryHandler = gateway,
            PaymentPurchaseHandler = gateway,
            Verifier = gateway,
        };
    }
}
