using System.Text.Json.Serialization;

namespace Wemble.Shop;

/// <summary>SAVE: the numbers. The server may send the names too.</summary>
[JsonConverter(typeof(JsonStringEnumConverter<PaymentMethods>))]
public enum PaymentMethods { CafeBazaar = 0, Myket = 1, HostPurchase = 2, Hilla = 3, ZarinPal = 4, CafeBazaarBilling = 5 }
