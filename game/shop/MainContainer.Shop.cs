using Wemble.Shop;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    /// <summary>Built once, at the start of the run.</summary>
    public static PurchaseHandler? PurchaseHandler
    {
        get => Shared<Main>.Get<PurchaseHandler>();
        set => Shared<Main>.Put(value);
    }
}
