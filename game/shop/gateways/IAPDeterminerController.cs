using System.Text.Json;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>The list of payment gateways. It comes from the server, or else from content/data/IAPDeterminer/.</summary>
public sealed class IAPDeterminerConfig
{
    public List<PaymentMethods> activePaymentMethods = [];

    /// <summary>How many purchases may fail at a gateway before the next one is used.</summary>
    public int healthForEachPayment = 1;
}

/// <summary>
/// Chooses the payment gateways once, at the start of a run. If the server sends another list later, it is used from the next run on.
/// </summary>
sealed class IAPDeterminerController
{
    readonly IAPDeterminerConfig config =
        TryLoadConfigFromPrefs() ?? LocalizationUtil.LoadConfigsBasedOnGameID<IAPDeterminerConfig>("IAPDeterminer/")[0];

    static IAPDeterminerConfig? TryLoadConfigFromPrefs()
    {
        if (string.IsNullOrWhiteSpace(IAPDeterminerConfigPrefs.Config)) return null;
        try { return StoredJson.Read<IAPDeterminerConfig>(IAPDeterminerConfigPrefs.Config); }
        catch (JsonException e)
        {
            Run.Current.Note($"The server's list of gateways can't be read: {e.Message}");
            return null;
        }
    }

    /// <summary>Creates the purchase handler, with all gateways of the list.</summary>
    public PurchaseHandler GetActivePurchaseHandler()
    {
        var gateways = config.activePaymentMethods.Distinct().Select(GetBuilderForPaymentMethod).OfType<PaymentConfigurationModel>();
        return new([.. gateways], BuildGateway);
    }

    /// <summary>Builds a gateway that sells, and that is replaced by the next one after too many failures.</summary>
    PaymentConfigurationModel? GetBuilderForPaymentMethod(PaymentMethods method)
    {
        var gateway = BuildGateway(method);
        if (gateway != null) return gateway with { SwitchBehavior = new HealthBasedSwitchBehavior(config.healthForEachPayment) };
        Run.Current.Note($"error: IAPHandler: Builder for (\"{method}\") is null.");
        return null;
    }

    static PaymentConfigurationModel? BuildGateway(PaymentMethods method) => method switch
    {
        PaymentMethods.Myket => PaymentBuilders.Myket(),
        PaymentMethods.Hilla => PaymentBuilders.Hillapay(),
        PaymentMethods.ZarinPal => PaymentBuilders.ZarinPal(),
        _ => null,
    };
}
