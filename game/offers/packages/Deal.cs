using System.Text.Json.Serialization;
using Wemble.Shop;

namespace Wemble.Offers;

/// <summary>One run of an offer: what is shown is what is charged and given. It is stored with an order. SAVE: the names.</summary>
public sealed record Deal(SOModel Model, DateTime Start)
{
    [JsonIgnore] public TimeSpan Left => TimeSpan.FromHours(Model.activeDuration) - (LocalTime.Now - Start);
}
