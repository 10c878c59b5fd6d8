using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>A flower that grows with every win and bears three gifts on its way up.</summary>
public sealed class EventSunflowerLogic
{
    public const int FullHeight = 19;

    /// <summary>By the number of wins that reaches them.</summary>
    public SortedDictionary<int, RewardItem[]> Gifts { get; } = [];

    /// <summary>A flower that is fully grown ends its event.</summary>
    public static void CheckSunflowerState()
    {
        if (EventSunflowerPref.PassedLevels >= FullHeight) EventSunflowerPref.IsSunflowerActive = false;
    }
}
