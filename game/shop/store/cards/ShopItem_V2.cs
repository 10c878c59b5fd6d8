using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>
/// A card on the shop's shelves. The code that puts it on a shelf must set its size. While the mouse is over the card, it is a little
/// larger.
/// </summary>
public abstract class ShopItem_V2 : View
{
    public const float Height = 372, WideWidth = 612, NarrowWidth = 404, SingleWidth = 284;

    const float ScaleUnderMouse = 1.03f;

    ShopItemModel_V2? model;
    Action<ShopItemModel_V2>? clickListener;
    bool isUnderMouse;

    /// <summary>Whether a feature's card is narrower than usual, because three of them share the shelf.</summary>
    protected bool IsNarrow => this.Layout().Width < WideWidth;

    /// <summary>
    /// Where the glint appears under the mouse, measured from the card's middle. It must lie on the picture and not cover any text.
    /// </summary>
    protected virtual Vector3 GlintOffset => new(0, 50, 0);

    public virtual void Config(ShopItemModel_V2 product)
    {
        model = product;
        Rebuild();
    }

    public ShopItemModel_V2 GetModel() => model!;
    public void AddOnClickListener(Action<ShopItemModel_V2> listener) => clickListener += listener;

    public void BuyButton()
    {
        if (!PurchaseUtil.IsStoreReady) return;
        Run.Note("Shop Item Clicked!");
        clickListener?.Invoke(GetModel());
    }

    /// <summary>Makes the button that buys the product. Its name is the product's sku.</summary>
    protected Button PriceButton(float width, float height) =>
        Prices.Button(GetModel().MarketSku, GetModel().price, BuyButton).Pad(20, 0).Size(width, height).Named(GetModel().MarketSku);

    /// <summary>Makes the picture of a reward, with its count or duration below.</summary>
    /// <param name="times">What stands before the count.</param>
    public static Component Reward(RewardItem item, float size, string times = "x")
    {
        bool isDuration = item.IsInfiniteForMinutes;
        string amount = isDuration ? TranslationUtil.HandleInfiniteBoosters(item.Value) : times + Digits(item.Value);
        return Column(0,
            InventoryReward.Picture(item, size).Size(size, size),
            Text(amount).Sized(size * .44f).OneLine().Size(size * (isDuration ? 1.5f : 1.1f), size * .5f));
    }

    /// <summary>Makes the tilted label over a card's corner, such as "best seller".</summary>
    public static Component Tag(string picture, string words)
    {
        var tag = Layers(WhiteText(words, 32, Theme.Ink)).Pad(26, 0, 26, 6).High(60).On(picture).At(0, 0, -8, -14);
        tag.Object.Angle = Run.Current.Get<Reading>().RightToLeft ? -8 : 8;
        return tag;
    }

    protected override void Frame()
    {
        bool wasUnderMouse = isUnderMouse;
        isUnderMouse = Run.Get<MouseOver>().Area?.Object.FindAbove<ShopItem_V2>() == this;
        if (isUnderMouse == wasUnderMouse) return;
        Inside.ScaleTo(isUnderMouse ? ScaleUnderMouse : 1, .12);
        if (isUnderMouse) Inside.StartBurst("shop-glint", GlintOffset);
    }
}
