using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static MetaInventory MetaInventory => Run.Current.Get<MetaInventory>();
    public static GameEconomyConfig GameEconomyConfig => Run.Current.Get<GameEconomyConfig>();
    public static OwedRewards OwedRewards => Run.Current.Get<OwedRewards>();
}
