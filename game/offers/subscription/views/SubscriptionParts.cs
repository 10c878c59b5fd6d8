using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Offers;

/// <summary>Parts that the subscription card's dialog and its card in the shop have in common.</summary>
static class SubscriptionParts
{
    public static readonly SkiaSharp.SKColor Gold = new(0xFFFFD95A), Night = new(0xFF151A5E);

    public const string Sky = "shop-card-night";

    /// <summary>Shows a number of coins, and beside it the duration of infinite hearts.</summary>
    /// <param name="isOnSky">Whether the background is dark, so that the text must be white.</param>
    public static Component Amounts(int coins, int heartMinutes, float size, bool isOnSky = true)
    {
        var hearts = new RewardItem(RewardType.InfiniteHeart, heartMinutes);
        return Row(size * .2f,
            Icon("coin", size), Amount(Digits(coins)),
            Space(size * .1f),
            InventoryReward.Picture(hearts, size), Amount(InventoryReward.Amount(hearts)));

        Label Amount(string text) => isOnSky ? WhiteText(text, size * .66f, Night) : Text(text).Sized(size * .66f).OneLine();
    }

    public static Label GoldText(string words, float size) => Text(words).Sized(size).Coloured(Gold, Night).OneLine();

    public static Component Heart(string words, float size) =>
        Layers(Icon("heart", size), WhiteText(words, size * .44f, ButtonLook.Danger.Outline).Pad(0, 0, 0, size * .08f));

    /// <summary>The text on the discount seal, with each word on a line of its own.</summary>
    public static string DiscountText(int percent)
    {
        string text = LocalizationTerms.Shop.Subscription.Discount.Replace("{VAL}", $"{percent}", StringComparison.Ordinal);
        return text.Replace(' ', '\n');
    }

    /// <summary>Makes the narrow card, for a shelf with three cards. Its title is as high as those of the other two.</summary>
    public static LayersBox NarrowCard(Component gift, Component button) => Layers(
        WhiteText(LocalizationTerms.Shop.Subscription.Title, 42, Night).Size(ShopItem_V2.NarrowWidth - 40, 56).At(.5f, 0, 0, 22),
        Icon("subscription-card", 190).At(.5f, 0, 0, 74),
        gift.At(.5f, 0, 0, 210),
        button.At(.5f, 1, 0, -24)).Size(ShopItem_V2.NarrowWidth, ShopItem_V2.Height);

    /// <summary>
    /// Closes the shop, but no other dialog. In a level, there may be dialogs below the shop that the player still needs.
    /// </summary>
    public static void CloseShop()
    {
        if (MainContainer.PopupManager.TryToGetPopup<ShopBundlePopup>(out var shop)) shop!.CloseSelf();
    }
}
