using Wemble.Shop;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>Sells for money. Null until the run has chosen its payment gateways.</summary>
    public static PurchaseHandler? PurchaseHandler
    {
        get => Shared<Main>.Get<PurchaseHandler>();
        set => Shared<Main>.Put(value);
    }
}
