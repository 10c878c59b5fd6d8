using Wemble.Ui;

namespace Wemble.Gifts;

/// <summary>
/// The settings of the extra heart that the player gets for opening the game's page. They are read from content/data/InstaHeart.
/// </summary>
public sealed class InstaHeartConfig
{
    public required bool IsActive { get; set; }
    public required int StartLevel { get; set; }

    /// <summary>The token with which a visit of the page is reported to Adjust.</summary>
    public required string AdjustVisit { get; set; }

    public static InstaHeartConfig Current => LocalizationUtil.LoadConfigsBasedOnGameID<InstaHeartConfig>("InstaHeart/")[0];

    /// <summary>Whether the player can still get the heart.</summary>
    public bool IsOffered() => IsActive && StartLevel < MainContainer.MetaInventory.LastLevel && !InstaHeartPref.VisitedInstaOnce;
}
