using Wemble.Shop;

namespace Wemble.Level;

/// <summary>The server's packs of coins, for a player who can't pay to go on: the smallest that is enough, and one special beside it.</summary>
sealed class LosePackages(int price)
{
    const int SpecialBundleIndex = 3;

    readonly List<ShopItemModel_V2> singles = !Catalogue.HasRemote ? []
        : [.. Catalogue.Remote().Where(pack => pack is { rewards.Count: 1, Coins: not null }).OrderBy(pack => pack.Coins)];

    bool isSpecialBought;

    /// <summary>Null: the usual button stays.</summary>
    public ShopItemModel_V2? Proper
    {
        get
        {
            int lacking = price - MainContainer.MetaInventory.CurrentCoin;
            return lacking > 0 && ABTestRepository.QuickShopActivision.IsOn ? singles.Find(pack => pack.Coins >= lacking) : null;
        }
    }

    public ShopItemModel_V2? Special => Proper == null || isSpecialBought ? null : singles.ElementAtOrDefault(SpecialBundleIndex);

    /// <summary>What it leaves after the price. Below 0: so many of the player's own coins go too.</summary>
    public int Excess(ShopItemModel_V2 pack) => pack.Coins!.Value - price;

    /// <param name="told">When the notice is closed, in whichever way.</param>
    public void Buy(ShopItemModel_V2 pack, bool isSpecial, Action told)
    {
        var purchase = pack.ToPurchase(PurchasePageName.InMatch);
        Checkout.Buy(purchase, sale =>
        {
            isSpecialBought |= isSpecial;
            sale.Debt.CreditAll();
            Checkout.Tell(pack.Picture, LocalizationTerms.General.Purchase.Success, told);
        }, error =>
        {
            ShopReports.Failed(purchase, error, tellsAdjust: false);
            Checkout.ShowFailureOrDoubt(error);
        });
    }
}
