namespace Wemble.Shop;

/// <summary>
/// A gateway's settings, from content/data/PaymentConfigs/. An address that isn't complete is a path on the game maker's own server.
/// </summary>
sealed class PaymentConfig
{
    /// <summary>The store's public key. If it is empty, the test store's key is used.</summary>
    public string initKey = "";

    /// <summary>Where payments are checked. Myket's are checked at the second address, with the token.</summary>
    public string verificationBaseUrl = "", verificationBaseUrlV2 = "", storeToken = "";

    public static T Load<T>(string path) where T : class => Run.Current.Get<Assets>().Load<T>("data/PaymentConfigs/" + path)!;
}
