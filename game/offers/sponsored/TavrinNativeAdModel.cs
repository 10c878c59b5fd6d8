namespace Wemble.Offers;

/// <summary>The offer on the map.</summary>
public sealed class TavrinNativeAdModel : SponsoredOfferModel
{
    public string ADButtonTitle = "", LinkUri = "", AnalyticToken = "", IconUri = "", ImageUri = "", RewardIconUri = "";

    internal override string[] PictureAddresses() => [IconUri, ImageUri, RewardIconUri];
}
