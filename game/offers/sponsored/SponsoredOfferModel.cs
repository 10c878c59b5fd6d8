namespace Wemble.Offers;

/// <summary>
/// The server's data of a sponsor's offer. The texts can be keys of translated texts, or the texts themselves. SAVE: don't change the
/// names, because the server uses them.
/// </summary>
public abstract class SponsoredOfferModel
{
    public string Title = "", Description = "";
    public RewardType RewardType;
    public int RewardAmount;

    internal abstract string[] PictureAddresses();
}
