namespace Wemble.Shop;

/// <summary>Wires each gateway from its settings. Change a part with <c>with</c>.</summary>
public static class PaymentBuilders
{
    static TestStore Store => Run.Current.Get<TestStore>();

    public static PaymentConfigurationModel Myket()
    {
        var config = PaymentConfig.Load<PaymentConfig>("Myket/MyketPaymentConfig");
        var billing = new MyketBilling(Store);
        return new(PaymentMethods.Myket)
        {
            PaymentInitializer = new MyketPaymentInitializer(billing),
            PaymentQueryHandler = new MyketPaymentQueryHandler(billing),
            PaymentPurchaseHandler = new MyketPaymentPurchaseHandler(billing),
            Verifier = new MyketVerifier(config.storeToken, config.verificationBaseUrlV2),
        };
    }

    public static PaymentConfigurationModel ZarinPal() => new(PaymentMethods.ZarinPal)
    {
        PaymentInitializer = new AlwaysReadyInitializer(),
        PaymentPurchaseHandler = new ZarinPalPaymentPurchaseHandler(ZarinPalPaymentConfig.Current, GeneralSettingPref.GetShownNumber),
        Priority = 2,
    };

    public static PaymentConfigurationModel Hillapay() => new(PaymentMethods.Hilla)
    {
        PaymentInitializer = new AlwaysReadyInitializer(),
        PaymentPurchaseHandler = new HillapayPurchaseHandler(new(Store)),
        Verifier = new HillapayPaymentVerifier(PaymentConfig.Load<PaymentConfig>("HillaPay/HillapayPaymentConfig").verificationBaseUrl),
        Priority = 3,
    };

    /// <summary>No list of gateways leads here; the stage does.</summary>
    public static PaymentConfigurationModel CafeBazaarBilling()
    {
        var config = PaymentConfig.Load<PaymentConfig>("CafeBazaarBilling/CafeBazaarBillingPaymentConfig");
        var gateway = new CafeBazaarBillingGateway(new(Store, config.initKey), config.verificationBaseUrl);
        return new(PaymentMethods.CafeBazaarBilling) { PaymentInitializer = gateway, PaymentQueryHandler = gateway, PaymentPurchaseHandler = gateway, Verifier = gateway };
    }
}
