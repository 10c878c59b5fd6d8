using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>content/data/InstaHeart/.</summary>
public sealed class InstaHeartConfig
{
    public required bool IsActive { get; set; }
    public required int StartLevel { get; set; }

    /// <summary>The name of a visit in reports.</summary>
    public required string AdjustVisit { get; set; }

    public static InstaHeartConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<InstaHeartConfig>("InstaHeart/")[0];

    public bool IsOffered() => IsActive && StartLevel < MainContainer.MetaInventory.LastLevel && !InstaHeartPref.VisitedInstaOnce;
}
