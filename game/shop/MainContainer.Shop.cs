using Wemble.Shop;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>Empty while there is no store.</summary>
    public static IPurchaseHandler? PurchaseHandler
    {
        get => Shared<Main>.Get<IPurchaseHandler>();
        set => Shared<Main>.Put(value);
    }
}
