using System.Collections.Immutable;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>A tool beside the board: where it is kept, when it opens, what a pack costs. The terms of trowel and rake are crossed.</summary>
sealed record ToolKind(BoosterType Type, RewardType Reward, CoreHighlightItems Light, int UnlockLevel, string Picture)
{
    public static readonly ImmutableArray<ToolKind> All =
    [
        new(BoosterType.Trowel, RewardType.Trowel, CoreHighlightItems.Trowel, 10, "tool-trowel"),
        new(BoosterType.Rake, RewardType.Rake, CoreHighlightItems.Rake, 13, "tool-rake"),
        new(BoosterType.WaterPipe, RewardType.WaterPipe, CoreHighlightItems.WaterPipe, 17, "tool-pipe"),
    ];

    static MetaInventory Inventory => MainContainer.MetaInventory;
    static GameEconomyConfig Prices => MainContainer.GameEconomyConfig;

    public int Stock => Type switch { BoosterType.Trowel => Inventory.Trowel, BoosterType.Rake => Inventory.Rake, _ => Inventory.WaterPipe };

    public string Currency => Type switch { BoosterType.Trowel => Currencies.Trowel, BoosterType.Rake => Currencies.Rake, _ => Currencies.WaterPipe };

    public ITool MakeFor(Grid grid) => Type switch { BoosterType.Trowel => new Trowel(grid), BoosterType.Rake => new Rake(grid), _ => new WaterPipe(grid) };

    public (int Count, int Coins) Pack => Type switch
    {
        BoosterType.Trowel => (Prices.BoosterTrowelCount, Prices.BoosterTrowelBuyCoin),
        BoosterType.Rake => (Prices.BoosterRakeCount, Prices.BoosterRakeBuyCoin),
        _ => (Prices.BoosterWaterPipeCount, Prices.BoosterWaterPipeBuyCoin),
    };

    public string Name => Type switch
    {
        BoosterType.Trowel => LocalizationTerms.General.Utils.Rake,
        BoosterType.Rake => LocalizationTerms.General.Utils.Trowel,
        _ => LocalizationTerms.General.Utils.Waterpipe,
    };

    /// <summary>Why its slot is still closed.</summary>
    public string Tip => Type switch
    {
        BoosterType.Trowel => LocalizationTerms.Core.Powerup.RakeTips,
        BoosterType.Rake => LocalizationTerms.Core.Powerup.TrowelTips,
        _ => LocalizationTerms.Core.Powerup.WaterpipeTips,
    };
}
