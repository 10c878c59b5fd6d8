namespace Wemble.Offers;

/// <summary>The server's data of the sponsor's offer that is shown below the day's tasks.</summary>
public sealed class InboxNativeAdvModel : SponsoredOfferModel
{
    public int MinLevel;
    public string LinkUrl = "", BackgroundUri = "";

    internal override string[] PictureAddresses() => [BackgroundUri];
}
