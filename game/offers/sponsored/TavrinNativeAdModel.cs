namespace Wemble.Offers;

/// <summary>The server's data of the sponsor's offer that has an icon on the map.</summary>
public sealed class TavrinNativeAdModel : SponsoredOfferModel
{
    public string ADButtonTitle = "", LinkUri = "", AnalyticToken = "", IconUri = "", ImageUri = "", RewardIconUri = "";

    internal override string[] PictureAddresses() => [IconUri, ImageUri, RewardIconUri];
}
