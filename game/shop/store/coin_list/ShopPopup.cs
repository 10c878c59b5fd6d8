using System.Globalization;
using Tavrin.Base.Utility.Extensions;
using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Shop;

/// <summary>The game's first shop, a list of coin packs; the server may still ask for it. It credits at once, without a gift.</summary>
public sealed class ShopPopup : BasePopup
{
    public const string Path = "popups/shop";

    const int PacksOnAShelf = 3;

    readonly Stall stall = new();
    readonly List<ShopItemModel_V2> packs = [.. Packs().Select(pack => pack.AsSingle())];

    static List<ShopItemModel> Packs() => (string.IsNullOrEmpty(ABTestRepository.ShopItems.Json)
        ? Run.Current.Get<Assets>().Load<List<ShopItemModel>>("data/CoinShop/ShopItemModel") : ABTestRepository.ShopItems.ReadExpected<List<ShopItemModel>>()) ?? [];

    public static void ShowWithChecked()
    {
        if (GameConfigRepository.IsShopActive) MainContainer.PopupManager.ShowDialog<ShopPopup>(Path);
    }

    protected override void Started() => ShopReports.Visited();

    protected override Component Build() => Stall.Around(CloseSelf,
        Stall.Lamp(330).At(0, 0, 110, 130), Stall.Lamp(330).At(1, 0, -110, 130),
        stall.Nana(470).At(0, 1, 50, -40), Figure("cat-walking", 170, "idle").At(1, 1, -120, -40),
        Shelves.Alcove(1090, packs.Count == 0 ? [[Kit.Bubble(LocalizationTerms.Shop.Empty)], []] : [.. packs.Select(Card).Chunk(PacksOnAShelf)]).At(.5f, 1));

    Component Card(ShopItemModel_V2 pack)
    {
        var card = ShopItem_Single.Make(pack);
        card.AddOnClickListener(PurchaseItem);
        return card;
    }

    void PurchaseItem(ShopItemModel_V2 pack) => Checkout.Buy(pack.ToPurchase() with { Seller = ShopSeller.OlderKind }, sale =>
    {
        sale.Debt.CreditAll();
        stall.Rejoice();
        Checkout.Tell(pack.Picture, string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Fixed.Shop.CoinsAdded, pack.Coins));
    }, error =>
    {
        SaleReports.Failed(error);
        Checkout.ShowFailureOrDoubt(error);
    });

    /// <summary>Takes over the store's prices, which it writes in rial.</summary>
    public void OnSkuDetailsSuccess(IEnumerable<BaseMarket.MarketInfo> infos)
    {
        foreach (var info in infos)
            foreach (var pack in packs.Where(pack => pack.MarketSku == info.Sku)) pack.price = CovertBazzarString(info.Price) / PurchaseUtil.RialInToman;
        Rebuild();
    }

    /// <summary>Only Persian digits count; 0 where there are none, or too many.</summary>
    public static int CovertBazzarString(string price) =>
        PersianUtil.ArabicToEnglishNumber(string.Concat(price.Where(sign => sign is >= '۰' and <= '۹'))).ToInt();
}
