using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>What the card's dialog and its places in the shop share.</summary>
static class SubscriptionParts
{
    public static readonly SkiaSharp.SKColor Gold = new(0xFFFFD95A), Night = new(0xFF151A5E);

    public const string Sky = "shop-card-night";

    /// <summary>Coins and minutes of hearts side by side.</summary>
    public static Component Amounts(int coins, int minutes, float size, bool isOnSky = true)
    {
        var hearts = new RewardItem(RewardType.InfiniteHeart, minutes);
        return Row(size * .2f, Icon("coin", size), Words(Digits(coins)), Space(size * .1f), InventoryReward.Picture(hearts, size), Words(InventoryReward.Amount(hearts)));

        Label Words(string words) => isOnSky ? WhiteText(words, size * .66f, Night) : Text(words).Sized(size * .66f).OneLine();
    }

    public static Label Over(string words, float size) => Text(words).Sized(size).Coloured(Gold, Night).OneLine();

    public static Component Heart(string words, float size) => Layers(Icon("heart", size), WhiteText(words, size * .44f, ButtonLook.Danger.Outline).Pad(0, 0, 0, size * .08f));

    public static string Saving(int percent) => LocalizationTerms.Shop.Subscription.Discount.Replace("{VAL}", $"{percent}", StringComparison.Ordinal).Replace(' ', '\n');

    /// <summary>The card between two others on the shelf: its title stands as high as theirs.</summary>
    public static LayersBox Narrow(Component gift, Component button) => Layers(
        WhiteText(LocalizationTerms.Shop.Subscription.Title, 42, Night).Size(ShopItem_V2.NarrowWidth - 40, 56).At(.5f, 0, 0, 22),
        Icon("subscription-card", 190).At(.5f, 0, 0, 74),
        gift.At(.5f, 0, 0, 210),
        button.At(.5f, 1, 0, -24)).Size(ShopItem_V2.NarrowWidth, ShopItem_V2.Height);

    /// <summary>Only the shop: in a level other dialogs wait below it.</summary>
    public static void CloseShop()
    {
        if (MainContainer.PopupManager.TryToGetPopup<ShopBundlePopup>(out var shop)) shop!.CloseSelf();
    }
}
