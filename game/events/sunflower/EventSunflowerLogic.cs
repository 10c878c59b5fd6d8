using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Events;

/// <summary>A flower that grows with every win and bears three gifts on its way up. SAVE: the key name.</summary>
public sealed class EventSunflowerLogic(Run run)
{
    public const int FullHeight = 19;
    const string PassedKey = "event_sunflower_level_pas";

    public bool IsActive { get; set; }

    /// <summary>By the number of wins that reaches them.</summary>
    public SortedDictionary<int, RewardItem[]> Gifts { get; } = [];

    public int PassedLevels
    {
        get => run.Get<Prefs>().Encrypted.Int(PassedKey);
        set
        {
            run.Get<Prefs>().Encrypted.Set(PassedKey, Math.Min(value, FullHeight));
            run.Get<Prefs>().Save();
        }
    }

    /// <summary>A flower that is fully grown ends its event.</summary>
    public void CheckSunflowerState() => IsActive &= PassedLevels < FullHeight;
}
