namespace Wemble.Shop;

/// <summary>A gateway's settings, in content/data/PaymentConfigs/. Addresses that aren't whole are paths at the maker's server.</summary>
sealed class PaymentConfig
{
    /// <summary>The store's public key; empty: the test store's.</summary>
    public string initKey = "";
    public string storeToken = "", verificationBaseUrl = "", verificationBaseUrlV2 = "";

    public static T Load<T>(string path) where T : class => Run.Current.Get<Assets>().Load<T>("data/PaymentConfigs/" + path)!;
}
