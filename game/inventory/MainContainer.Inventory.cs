using Wemble.Inventory;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static MetaInventory MetaInventory => Run.Current.Get<MetaInventory>();
    public static OwedRewards OwedRewards => Run.Current.Get<OwedRewards>();
    public static MaxHeartLogic MaxHeartLogic => Run.Current.Get<MaxHeartLogic>();

    public static GameEconomyConfig GameEconomyConfig
    {
        get => Shared<Main>.Get<GameEconomyConfig>() ?? (GameEconomyConfig = Run.Current.Get<Assets>().Load<GameEconomyConfig>("data/GameEconomyConfig")!);
        set => Shared<Main>.Put(value);
    }

    /// <summary>Refills the hearts all the time; empty where the game was not prepared.</summary>
    public static GameHeartController? GameHeartController
    {
        get => Shared<Main>.Get<GameHeartController>();
        set => Shared<Main>.Put(value);
    }
}
