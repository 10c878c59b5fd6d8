using System.Text.Json;
using Wemble.Ui;

namespace Wemble.Shop;

/// <summary>content/data/IAPDeterminer/, or the server's.</summary>
public sealed class IAPDeterminerConfig
{
    public List<PaymentMethods> activePaymentMethods = [];
    public int healthForEachPayment = 1;
}

/// <summary>Chooses the gateways, once a run: a list that the server sends later counts from the next.</summary>
sealed class IAPDeterminerController
{
    readonly IAPDeterminerConfig model = TryLoadConfigFromPrefs() ?? LocalizationUtil.LoadConfigsBasedOnGameID<IAPDeterminerConfig>("IAPDeterminer/")[0];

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

    public PurchaseHandler GetActivePurchaseHandler() =>
        new([.. model.activePaymentMethods.Distinct().Select(GetBuilderForPaymentMethod).OfType<PaymentConfigurationModel>()], Build);

    PaymentConfigurationModel? GetBuilderForPaymentMethod(PaymentMethods method)
    {
        if (Build(method) is { } gateway) return gateway with { SwitchBehavior = new HealthBasedSwitchBehavior(model.healthForEachPayment) };
        Run.Current.Note($"error: IAPHandler: Builder for (\"{method}\") is null.");
        return null;
    }

    static PaymentConfigurationModel? Build(PaymentMethods method) => method switch
    {
        PaymentMethods.Myket => PaymentBuilders.Myket(),
        PaymentMethods.Hilla => PaymentBuilders.Hillapay(),
        PaymentMethods.ZarinPal => PaymentBuilders.ZarinPal(),
        _ => null,
    };
}
