using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The packages on the map. An icon goes when its time is up; the offer itself ends at the next entry.</summary>
static class OfferIcons
{
    const float Pulse = 1.08f;
    const double PulseSeconds = 1.5;

    public static Component Starter(StartingPackage offer) => Part("starter-pack", new MapIcon("map-starter-pack", () => Open(offer))
    {
        Face = () => StarterFace(offer), IsThere = () => IsThere(offer), Timer = () => DaysOrClock(LeftOf(offer)),
    });

    public static Component Named(SpecialOffer offer, string picture) => Part(offer.Seller, new MapIcon(picture, () => Open(offer))
    {
        IsThere = () => IsThere(offer), Timer = () => HoursClock(LeftOf(offer)), Title = () => offer.OnMap is { } deal ? Product.Words(deal.Model.name) : "",
    });

    /// <summary>"25:00:00", and "00:00" at the end.</summary>
    public static string HoursClock(TimeSpan left) => left > TimeSpan.Zero ? TimeUtil.FormatWithAllHours(left) : "00:00";

    public static string DaysOrClock(TimeSpan left) => left.Days > 0 ? TimeUtil.GetTimeStringWithDayOrTime(left) : HoursClock(left);

    static TimeSpan LeftOf(SpecialOffer offer) => offer.OnMap?.Left ?? default;
    static bool IsThere(SpecialOffer offer) => LeftOf(offer) > TimeSpan.Zero;

    static void Open(SpecialOffer offer)
    {
        if (offer.OnMap is { } deal) SOPopUp.Request(offer, deal);
    }

    static Component StarterFace(StartingPackage offer)
    {
        var discount = WhiteText("", 24, ButtonLook.Danger.Outline).Shows(() => offer.OnMap?.Model.discount ?? 0, Percent);
        var tin = Layers(Icon("map-starter-pack"), Layers(Icon("map-discount"), discount.Wide(52).Pad(0, 0, 0, 4)).At(1, 0, 8, -8));
        tin.Object.ScaleTo(Pulse, PulseSeconds).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return Layers(tin);
    }
}
