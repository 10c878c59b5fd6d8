using System.Collections.Immutable;
using Wemble.Board;
using Wemble.Inventory;

namespace Wemble.Level;

/// <summary>One of the three tools that the player can use on the board.</summary>
/// <param name="HighlightItem">The name that lessons use to highlight this tool.</param>
/// <param name="UnlockLevel">The first level in which the player can use this tool.</param>
sealed record ToolKind(BoosterType Type, RewardType Reward, CoreHighlightItems HighlightItem, int UnlockLevel, string Picture)
{
    public static readonly ImmutableArray<ToolKind> All =
    [
        new(BoosterType.Trowel, RewardType.Trowel, CoreHighlightItems.Trowel, 10, "tool-trowel"),
        new(BoosterType.Rake, RewardType.Rake, CoreHighlightItems.Rake, 13, "tool-rake"),
        new(BoosterType.WaterPipe, RewardType.WaterPipe, CoreHighlightItems.WaterPipe, 17, "tool-pipe"),
    ];

    static MetaInventory Inventory => MainContainer.MetaInventory;
    static GameEconomyConfig Prices => MainContainer.GameEconomyConfig;

    /// <summary>How many the player has.</summary>
    public int Stock => Type switch
    {
        BoosterType.Trowel => Inventory.Trowel,
        BoosterType.Rake => Inventory.Rake,
        _ => Inventory.WaterPipe,
    };

    /// <summary>The tool's name in reports.</summary>
    public string Currency => Type switch
    {
        BoosterType.Trowel => Currencies.Trowel,
        BoosterType.Rake => Currencies.Rake,
        _ => Currencies.WaterPipe,
    };

    public ITool MakeFor(Grid grid) => Type switch
    {
        BoosterType.Trowel => new Trowel(grid),
        BoosterType.Rake => new Rake(grid),
        _ => new WaterPipe(grid),
    };

    /// <summary>How many tools the player can buy at once, and what they cost.</summary>
    public (int Count, int Coins) Pack => Type switch
    {
        BoosterType.Trowel => (Prices.BoosterTrowelCount, Prices.BoosterTrowelBuyCoin),
        BoosterType.Rake => (Prices.BoosterRakeCount, Prices.BoosterRakeBuyCoin),
        _ => (Prices.BoosterWaterPipeCount, Prices.BoosterWaterPipeBuyCoin),
    };

    /// <summary>In the localization terms, trowel and rake are swapped, so each uses the term of the other.</summary>
    public string Name => Type switch
    {
        BoosterType.Trowel => LocalizationTerms.General.Utils.Rake,
        BoosterType.Rake => LocalizationTerms.General.Utils.Trowel,
        _ => LocalizationTerms.General.Utils.Waterpipe,
    };

    /// <summary>Shown when the player taps the tool before its unlock level. The terms are swapped as in <see cref="Name"/>.</summary>
    public string Tip => Type switch
    {
        BoosterType.Trowel => LocalizationTerms.Core.Powerup.RakeTips,
        BoosterType.Rake => LocalizationTerms.Core.Powerup.TrowelTips,
        _ => LocalizationTerms.Core.Powerup.WaterpipeTips,
    };
}
