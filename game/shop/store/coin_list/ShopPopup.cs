using System.Globalization;
using Tavrin.Base.Utility.Extensions;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>
/// The older shop, which sells only coin packs. It opens instead of <see cref="ShopBundlePopup"/> if the server says so. The player gets
/// the coins at once, without a gift box.
/// </summary>
public sealed class ShopPopup : BasePopup
{
    public const string Path = "popups/shop";

    const int PacksOnAShelf = 3;

    readonly Stall stall = new();
    readonly List<ShopItemModel_V2> packs = [.. LoadPacks().Select(pack => pack.AsSingle())];

    /// <summary>Loads the server's packs, if it has sent any, or else the built-in ones.</summary>
    static List<ShopItemModel> LoadPacks()
    {
        bool hasServerPacks = !string.IsNullOrEmpty(ABTestRepository.ShopItems.Json);
        var packs = hasServerPacks
            ? ABTestRepository.ShopItems.ReadExpected<List<ShopItemModel>>()
            : Run.Current.Get<Assets>().Load<List<ShopItemModel>>("data/CoinShop/ShopItemModel");
        return packs ?? [];
    }

    /// <summary>Opens this shop, unless the server has switched the shop off.</summary>
    public static void ShowWithChecked()
    {
        if (GameConfigRepository.IsShopActive) MainContainer.PopupManager.ShowDialog<ShopPopup>(Path);
    }

    protected override void Started() => ShopReports.Visited();

    protected override Component Build() => Stall.Screen(CloseSelf,
        Stall.Lamp(330).At(0, 0, 110, 130), Stall.Lamp(330).At(1, 0, -110, 130),
        stall.Shopkeeper(470).At(0, 1, 50, -40), Figure("cat-walking", 170, "idle").At(1, 1, -120, -40),
        Shelves.Alcove(1090, PacksOnShelves()).At(.5f, 1));

    Component[][] PacksOnShelves() =>
        packs.Count == 0 ? [[Kit.Bubble(LocalizationTerms.Shop.Empty)], []] : [.. packs.Select(Card).Chunk(PacksOnAShelf)];

    Component Card(ShopItemModel_V2 pack)
    {
        var card = ShopItem_Single.Make(pack);
        card.AddOnClickListener(PurchaseItem);
        return card;
    }

    void PurchaseItem(ShopItemModel_V2 pack)
    {
        Checkout.Buy(pack.ToPurchase() with { Seller = ShopSeller.CoinListKind }, OnBought, OnFailed);

        void OnBought(Sale sale)
        {
            sale.OwedGoods.CreditAll();
            stall.PlaySaleAnimations();
            string text = string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Fixed.Shop.CoinsAdded, pack.Coins);
            Checkout.ShowMessage(pack.Picture, text);
        }

        static void OnFailed(PurchaseError error)
        {
            SaleReports.Failed(error);
            Checkout.ShowDetailedFailure(error);
        }
    }

    /// <summary>Shows the store's prices from now on. The store sends them in rial.</summary>
    public void OnSkuDetailsSuccess(IEnumerable<BaseMarket.MarketInfo> infos)
    {
        foreach (var info in infos)
        {
            foreach (var pack in packs.Where(pack => pack.MarketSku == info.Sku))
            {
                int rial = CovertBazzarString(info.Price);  // reads the number in a text such as "۵۰,۰۰۰ ریال"
                pack.price = rial / PurchaseUtil.RialInToman;
            }
        }
        Rebuild();
    }

    /// <summary>Reads a price from a text such as "۵۰,۰۰۰ ریال". Only its Persian digits count.</summary>
    /// <returns>0 if there are no digits, or too many for a number.</returns>
    public static int CovertBazzarString(string price)
    {
        string digits = string.Concat(price.Where(character => character is >= '۰' and <= '۹'));
        return PersianUtil.ArabicToEnglishNumber(digits).ToInt();
    }
}
