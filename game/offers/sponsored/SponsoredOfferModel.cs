using Wemble.Foundation;
using Wemble.LiveOps.Collectors;

namespace Wemble.Offers;

/// <summary>What the server says of a sponsor's offer. Texts are terms, or else shown as they are. SAVE: the names are the server's.</summary>
public abstract class SponsoredOfferModel<T> : LiveOpsDataModel<T> where T : SponsoredOfferModel<T>
{
    public string Title = "", Description = "";
    public RewardType RewardType;
    public int RewardAmount;

    internal abstract string[] PictureAddresses();

    public override void SetLiveOpsDataModel(T? data)
    {
        if (data == null) return;
        (Title, Description, RewardType, RewardAmount) = (data.Title, data.Description, data.RewardType, data.RewardAmount);
        Copy(data);
    }

    protected abstract void Copy(T data);
}
