using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>
/// An offer that was started for the player. It is stored with the order, so the player gets exactly what the dialog showed, even if the
/// offer changes later. SAVE: don't change the names.
/// </summary>
/// <param name="Start">When the offer started, in local time.</param>
public sealed record Deal(SOModel Model, DateTime Start)
{
    /// <summary>How long the offer can still be bought. Negative if its time is over.</summary>
    [JsonIgnore] public TimeSpan Left => TimeSpan.FromHours(Model.activeDuration) - (LocalTime.Now - Start);
}
