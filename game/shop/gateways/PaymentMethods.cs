using System.Text.Json.Serialization;

namespace Wemble.Shop;

/// <summary>The payment gateways. The server may send their names or their numbers. SAVE: don't change the numbers.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<PaymentMethods>))]
public enum PaymentMethods { CafeBazaar = 0, Myket = 1, HostPurchase = 2, Hilla = 3, ZarinPal = 4, CafeBazaarBilling = 5 }
