using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The claw's card in the shop. It opens the claw, and the shop is hidden until the player closes the claw again.</summary>
sealed class LuckyClawShopCard : ShopItem_V2
{
    /// <summary>The time until the claw closes today.</summary>
    public static string TimeLeft()
    {
        var end = LuckyClawPref.ClosingTime;
        return end == null ? "" : TimeUtil.PresentTimeWithDayOrTime(TimeUtil.TimeLeftUntil(end));
    }

    protected override Component Build() => Layers(
        Figure("claw-machine", 270, "0").At(.5f, 0),
        LuckyClawTag.Make(120).At(1, 0, 6, 10),
        Strip(Countdown(TimeLeft)).At(.5f, 1, 0, -108),
        Button(Text(LocalizationTerms.Meta.Popup.LuckyClaw.Shop).OneLine(), Open, ButtonLook.Gold)
            .Pad(20, 0).Size(272, 108).At(.5f, 1, 0, -4).Named("to the claw"))
        .Size(SingleWidth, Height);

    void Open()
    {
        var shop = Object.FindAbove<ShopBundlePopup>()!;
        shop.HideSelf();
        var clawDialog = MainContainer.PopupManager.ShowDialog<LuckyClawPopup>(LuckyClawPopup.Path);
        clawDialog.OnClose = () =>
        {
            shop.ShowSelf();
            shop.StartReAnimatingAllItems();
        };
    }
}
