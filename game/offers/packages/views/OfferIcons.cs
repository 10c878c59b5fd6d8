using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>
/// Makes the packages' icons on the map. An icon disappears when the package's time is over. The package itself ends when the map opens
/// again.
/// </summary>
static class OfferIcons
{
    const float PulseScale = 1.08f;
    const double PulseSeconds = 1.5;

    public static Component MakeStarter(StartingPackage offer) => Part("starter-pack", new MapIcon("map-starter-pack", () => Open(offer))
    {
        Face = () => StarterFace(offer),
        IsThere = () => IsVisible(offer),
        UpperText = () => DaysOrClock(TimeLeft(offer)),
    });

    /// <summary>Makes an icon that shows the package's name.</summary>
    public static Component Make(SpecialOffer offer, string picture) => Part(offer.Seller, new MapIcon(picture, () => Open(offer))
    {
        IsThere = () => IsVisible(offer),
        UpperText = () => HoursClock(TimeLeft(offer)),
        LowerText = () => offer.DealOnMap is { } deal ? Product.Translate(deal.Model.name) : "",
    });

    /// <summary>Writes the time with all its hours, for example "25:00:00". At the end it is "00:00".</summary>
    public static string HoursClock(TimeSpan left) => left > TimeSpan.Zero ? TimeUtil.FormatWithAllHours(left) : "00:00";

    /// <summary>Writes the number of days, or the time if it is less than a day.</summary>
    public static string DaysOrClock(TimeSpan left) => left.Days > 0 ? TimeUtil.GetTimeStringWithDayOrTime(left) : HoursClock(left);

    static TimeSpan TimeLeft(SpecialOffer offer) => offer.DealOnMap?.Left ?? default;
    static bool IsVisible(SpecialOffer offer) => TimeLeft(offer) > TimeSpan.Zero;

    static void Open(SpecialOffer offer)
    {
        if (offer.DealOnMap is { } deal) SOPopUp.Request(offer, deal);
    }

    /// <summary>Makes the starter pack's picture, a tin with the discount on it. It grows and shrinks a little all the time.</summary>
    static Component StarterFace(StartingPackage offer)
    {
        var discount = WhiteText("", 24, ButtonLook.Danger.Outline).Shows(
            () => offer.DealOnMap?.Model.discount ?? 0, percent => $"%{percent}");
        var tin = Layers(Icon("map-starter-pack"), Layers(Icon("map-discount"), discount.Wide(52).Pad(0, 0, 0, 4)).At(1, 0, 8, -8));
        tin.Object.ScaleTo(PulseScale, PulseSeconds).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return Layers(tin);
    }
}
