namespace Wemble.Offers;

/// <summary>The offer below the day's tasks.</summary>
public sealed class InboxNativeAdvModel : SponsoredOfferModel<InboxNativeAdvModel>
{
    public int MinLevel;
    public string LinkUrl = "", BackgroundUri = "";

    public override string GetKey() => "InboxNativeAdv_LiveOps";

    internal override string[] PictureAddresses() => [BackgroundUri];

    protected override void Copy(InboxNativeAdvModel data) => (MinLevel, LinkUrl, BackgroundUri) = (data.MinLevel, data.LinkUrl, data.BackgroundUri);
}
