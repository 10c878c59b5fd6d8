namespace Wemble.Offers;

/// <summary>The offer on the map.</summary>
public sealed class TavrinNativeAdModel : SponsoredOfferModel<TavrinNativeAdModel>
{
    public string ADButtonTitle = "", LinkUri = "", AnalyticToken = "", IconUri = "", ImageUri = "", RewardIconUri = "";

    public override string GetKey() => "TavrinNativeAd_LiveOps";

    internal override string[] PictureAddresses() => [IconUri, ImageUri, RewardIconUri];

    protected override void Copy(TavrinNativeAdModel data)
    {
        (ADButtonTitle, LinkUri, AnalyticToken) = (data.ADButtonTitle, data.LinkUri, data.AnalyticToken);
        (IconUri, ImageUri, RewardIconUri) = (data.IconUri, data.ImageUri, data.RewardIconUri);
    }
}
