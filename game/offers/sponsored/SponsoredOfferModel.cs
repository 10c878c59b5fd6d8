namespace Wemble.Offers;

/// <summary>What the server says of a sponsor's offer. Texts are terms, or else shown as they are. SAVE: the names are the server's.</summary>
public abstract class SponsoredOfferModel
{
    public string Title = "", Description = "";
    public RewardType RewardType;
    public int RewardAmount;

    internal abstract string[] PictureAddresses();
}
