using Wemble.Shop;

namespace Wemble.Level;

/// <summary>
/// Packs of coins that the lose dialog sells for money, if the player doesn't have enough coins to continue. They come from the server's
/// shop catalogue.
/// </summary>
/// <param name="price">What it costs to continue, in coins.</param>
sealed class LosePacks(int price)
{
    const int SpecialPackIndex = 3;

    /// <summary>The packs that contain only coins, the smallest first.</summary>
    readonly List<ShopItemModel_V2> coinPacks = !Catalogue.HasServerProducts ? []
        : [.. Catalogue.ServerProducts().Where(pack => pack is { rewards.Count: 1, Coins: not null }).OrderBy(pack => pack.Coins)];

    /// <summary>
    /// The smallest pack that is enough to continue. Null if the player has enough coins already, or if there is no such pack.
    /// </summary>
    public ShopItemModel_V2? SuitablePack
    {
        get
        {
            int missingCoins = price - MainContainer.MetaInventory.CurrentCoin;
            if (missingCoins <= 0 || !ABTestRepository.QuickShopActivision.IsOn) return null;
            return coinPacks.Find(pack => pack.Coins >= missingCoins);
        }
    }

    /// <summary>
    /// The fourth smallest pack, which is offered beside the dialog. Null if there is no <see cref="SuitablePack"/>, or if there are fewer
    /// packs.
    /// </summary>
    public ShopItemModel_V2? SpecialPack => SuitablePack == null ? null : coinPacks.ElementAtOrDefault(SpecialPackIndex);

    /// <summary>How many coins of this pack are left when the player has continued.</summary>
    public int CoinsLeftFrom(ShopItemModel_V2 pack) => Math.Max(0, pack.Coins!.Value - price);

    /// <summary>How many of their own coins the player needs to continue, if this pack isn't enough.</summary>
    public int OwnCoinsNeededWith(ShopItemModel_V2 pack) => Math.Max(0, price - pack.Coins!.Value);

    /// <param name="closed">Called after a purchase, when the player has closed the message about it.</param>
    public void Buy(ShopItemModel_V2 pack, Action closed)
    {
        var purchase = pack.ToPurchase(PurchasePageName.InMatch);
        Checkout.Buy(purchase,
            onBought: sale =>
            {
                sale.OwedGoods.CreditAll();
                Checkout.ShowMessage(pack.Picture, LocalizationTerms.General.Purchase.Success, closed);
            },
            onFailed: error =>
            {
                ShopReports.Failed(purchase, error, alsoSendsGeneralFailEvent: false);
                Checkout.ShowDetailedFailure(error);
            });
    }
}
