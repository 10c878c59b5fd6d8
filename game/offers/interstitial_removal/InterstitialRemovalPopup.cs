using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The television sleeps under its doily.</summary>
public sealed class InterstitialRemovalPopup : BasePopup
{
    public const string Path = "popups/interstitial-removal";

    const float Thing = 80;

    InterstitialRemovalController Removal => Run.Get<InterstitialRemovalController>();

    protected override Component Build()
    {
        var model = Removal.Model;
        var television = Icon("no-adverts", 340);
        television.Object.ScaleTo(1.03f, 1.8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return Panel(Look.Normal, LocalizationTerms.Shop.NoAdverts.Title, CloseSelf,
            television,
            Column(6,
                Speech(string.Format(LocalizationTerms.Shop.NoAdverts.Text, Digits(InterstitialRemovalController.Days))).Sized(36),
                Speech(LocalizationTerms.Shop.NoAdverts.FilmsStay).Sized(30).Coloured(Theme.SoftInk)),
            Row(Theme.Gap, [Coins(model.rewards.Find(IsCoins)), .. Each(model.rewards.Where(reward => !IsCoins(reward)), reward => ShopItem_V2.Reward(reward, Thing))]).Inset(),
            Prices.Button(model.sku, model.price, () => Removal.Buy(Give)).AtLeast(460)).Wide(840);
    }

    static bool IsCoins(RewardItem reward) => reward.Type == RewardType.Coin;

    static Component? Coins(RewardItem? coins) =>
        coins == null ? null : Column(0, Icon("coin", Thing), Text(Digits(coins.Value)).Sized(Thing * .44f).OneLine().Size(Thing * 1.4f, Thing / 2));

    void Give(Sale sale)
    {
        HideSelf();
        Checkout.ShowGift(sale, CloseNow);
    }
}
