using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>The card in the shop that leads to a pass's golden ticket.</summary>
/// <param name="giftPictures">The names of pictures that show what the ticket brings.</param>
/// <param name="openSeller">Opens the dialog that sells the ticket.</param>
sealed class SeasonPassShopCard(Pass pass, string title, IEnumerable<string> giftPictures, Action openSeller) : ShopItem_V2
{
    bool isOwned;

    protected override Component Build()
    {
        isOwned = pass.IsPremiumPurchased;
        return Column(6,
                WhiteText(title, 46, Look.Super.Outline),
                Row(-10, Icon("golden-ticket", 220), IsNarrow ? null : Row(-24, Each(giftPictures, picture => Icon(picture, 128)))).Grow(),
                isOwned ? Row(12, Icon("icon-check", 64), WhiteText(Words.Yours, 44, Look.Super.Outline)).High(84)
                    : Button(Words.Unlock, openSeller, ButtonLook.Gold).Size(280, 84).Named("golden ticket"))
            .Pad(28, 24, 28, 34).On("shop-card-night").Fill();
    }

    protected override void Frame()
    {
        base.Frame();
        if (pass.IsPremiumPurchased != isOwned) Rebuild();
    }
}
