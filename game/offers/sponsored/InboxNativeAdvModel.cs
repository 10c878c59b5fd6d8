namespace Wemble.Offers;

/// <summary>The offer below the day's tasks.</summary>
public sealed class InboxNativeAdvModel : SponsoredOfferModel
{
    public int MinLevel;
    public string LinkUrl = "", BackgroundUri = "";

    internal override string[] PictureAddresses() => [BackgroundUri];
}
