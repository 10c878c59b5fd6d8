using Wemble.Inventory;

namespace Wemble.Foundation;

public static partial class MainContainer
{
    public static MetaInventory MetaInventory => Run.Current.Get<MetaInventory>();
    public static OwedRewards OwedRewards => Run.Current.Get<OwedRewards>();
    public static MaxHeartLogic MaxHeartLogic => Run.Current.Get<MaxHeartLogic>();

    public static GameEconomyConfig GameEconomyConfig
    {
        get => Shared<Main>.Get<GameEconomyConfig>()
            ?? (GameEconomyConfig = Run.Current.Get<Assets>().Load<GameEconomyConfig>("data/GameEconomyConfig")!);
        set => Shared<Main>.Put(value);
    }

    /// <summary>Refills the hearts as time goes by. Null in tests that don't start the whole game.</summary>
    public static GameHeartController? GameHeartController
    {
        get => Shared<Main>.Get<GameHeartController>();
        set => Shared<Main>.Put(value);
    }
}
