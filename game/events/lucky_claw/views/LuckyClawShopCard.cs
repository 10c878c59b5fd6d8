using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>The machine, small, among the shop's coins. The shop waits out of sight while the player is at the claw.</summary>
sealed class LuckyClawShopCard : ShopItem_V2
{
    public static string TimeLeft() => LuckyClawPref.FinishTimePerDay is { } end ? TimeUtil.PresentTimeWithDayOrTime(TimeUtil.TimeLeftUntil(end)) : "";

    protected override Component Build() => Layers(
        Figure("claw-machine", 270, "0").At(.5f, 0),
        LuckyClawTag.Make(120).At(1, 0, 6, 10),
        Strip(Countdown(TimeLeft)).At(.5f, 1, 0, -108),
        Button(Text(LocalizationTerms.Meta.Popup.LuckyClaw.Shop).OneLine(), Open, ButtonLook.Gold).Pad(20, 0).Size(272, 108).At(.5f, 1, 0, -4).Named("to the claw"))
        .Size(SingleWidth, Height);

    void Open()
    {
        var shop = Object.FindAbove<ShopBundlePopup>()!;
        shop.HideSelf();
        MainContainer.PopupManager.ShowDialog<LuckyClawPopup>(LuckyClawPopup.Path).OnClose = () =>
        {
            shop.ShowSelf();
            shop.StartReAnimatingAllItems();
        };
    }
}
