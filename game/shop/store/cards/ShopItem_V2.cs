using System.Numerics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>A card on the shop's shelves. Who places it gives it its size; it swells and glints under the pointer.</summary>
public abstract class ShopItem_V2 : View
{
    public const float Height = 372, WideWidth = 612, NarrowWidth = 404, SingleWidth = 284;

    const float Swell = 1.03f;

    ShopItemModel_V2? model;
    Action<ShopItemModel_V2>? clickListener;
    bool isPointedAt;

    /// <summary>Three special cards share the shelf.</summary>
    protected bool IsNarrow => this.Seat().Width < WideWidth;

    /// <summary>From the middle: over the picture, never over words.</summary>
    protected virtual Vector3 GlintPlace => new(0, 50, 0);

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

    /// <summary>Named by the product's sku.</summary>
    protected Button PriceButton(float width, float height) =>
        Prices.Button(GetModel().MarketSku, GetModel().price, BuyButton).Pad(20, 0).Size(width, height).Named(GetModel().MarketSku);

    /// <summary>A thing with its count, or with how long it lasts.</summary>
    public static Component Thing(RewardItem item, float size) => Column(0,
        InventoryReward.Picture(item, size).Size(size, size),
        Text(InventoryReward.Amount(item)).Sized(size * .44f).OneLine()
            .Size(size * (item.IsInfiniteForMinutes ? 1.5f : 1.1f), size * .5f));

    /// <summary>The tilted strip over a card's first corner.</summary>
    public static Component Tag(string picture, string words)
    {
        var tag = Layers(WhiteText(words, 32, Theme.Ink)).Pad(26, 0, 26, 6).High(60).On(picture).At(0, 0, -8, -14);
        tag.Object.Angle = Run.Current.Get<Reading>().RightToLeft ? -8 : 8;
        return tag;
    }

    protected override void Frame()
    {
        bool now = Run.Get<MouseOver>().Area?.Object.FindAbove<ShopItem_V2>() == this;
        if (now == isPointedAt) return;
        isPointedAt = now;
        Inside.ScaleTo(now ? Swell : 1, .12);
        if (now) Inside.Throw("shop-glint", GlintPlace);
    }
}
