using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>The dialog that sells the package without adverts between levels.</summary>
public sealed class InterstitialRemovalPopup : BasePopup
{
    public const string Path = "popups/interstitial-removal";

    const float RewardSize = 80;

    InterstitialRemovalController Removal => Run.Get<InterstitialRemovalController>();

    protected override Component Build()
    {
        var model = Removal.Model;
        var television = Icon("no-adverts", 340);
        television.Object.ScaleTo(1.03f, 1.8).With(Ease.InOutSine).Loop(-1, yoyo: true);
        string text = string.Format(LocalizationTerms.Shop.NoAdverts.Text, Digits(InterstitialRemovalController.AdvertFreeDays));
        return Panel(Look.Normal, LocalizationTerms.Shop.NoAdverts.Title, CloseSelf,
            television,
            Column(6,
                Speech(text).Sized(36),
                Speech(LocalizationTerms.Shop.NoAdverts.FilmsStay).Sized(30).Coloured(Theme.SoftInk)),
            Row(Theme.Gap, [.. Rewards(model.rewards)]).Inset(),
            Prices.Button(model.sku, model.price, () => Removal.Buy(ShowGift)).AtLeast(460)).Wide(840);
    }

    /// <summary>Makes the pictures of all rewards, with the coins first.</summary>
    static Component?[] Rewards(List<RewardItem> rewards) =>
    [
        Coins(rewards.Find(IsCoins)),
        .. Each(rewards.Where(reward => !IsCoins(reward)), reward => ShopItem_V2.Reward(reward, RewardSize, times: "X ")),
    ];

    static bool IsCoins(RewardItem reward) => reward.Type == RewardType.Coin;

    static Component? Coins(RewardItem? coins)
    {
        if (coins == null) return null;
        var amount = Text($"{coins.Value}").Sized(RewardSize * .44f).OneLine().Size(RewardSize * 1.4f, RewardSize / 2);
        return Column(0, Icon("coin", RewardSize), amount);
    }

    void ShowGift(Sale sale)
    {
        HideSelf();
        Checkout.ShowGift(sale, CloseNow);
    }
}
