using Wemble.Foundation;
using Wemble.Host;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>The golden ticket on the shop's shelf. It leads to the ticket's own dialog.</summary>
sealed class SeasonPassShopCard : ShopItem_V2
{
    bool isOwned;

    protected override Component Build()
    {
        isOwned = SeasonPassPref.IsVIP;
        return Column(6,
                Bright(Words.GoldenTicket, 46, Look.Super.Lip),
                Row(-10, Icon("golden-ticket", 220), IsNarrow ? null : Row(-24, Each(MainContainer.SeasonPassContainer.Look.TasksSprites, guest => Icon(guest, 128)))).Grow(),
                isOwned ? Row(12, Icon("icon-check", 64), Bright(Words.Yours, 44, Look.Super.Lip)).High(84)
                    : Button(Words.Unlock, SeasonPassVipPopup.Open, ButtonLook.Gold).Size(280, 84).Named("golden ticket"))
            .Pad(28, 24, 28, 34).On(Run.Get<Pictures>().Of("shop-card-night")).Fill();
    }

    protected override void Frame()
    {
        base.Frame();
        if (SeasonPassPref.IsVIP != isOwned) Rebuild();
    }
}
