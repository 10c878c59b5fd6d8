using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Offers a booster or tool for coins. The buyer closes it.</summary>
public sealed class PurchaseNoticePopup : MessagePopup
{
    public const string Path = "popups/purchase-notice";

    string title = "", icon = "rocket", number = "", explanation = "";
    int price;
    Block thing = null!;

    public Action? OnButtonClicked { get; set; }
    public override bool ShowsCoinBalance => true;
    public void AddOnClickListener(Action callback) => OnButtonClicked = callback;

    public void Config(string titleText, string pictureName, string numberText, string explanationText, int coinCount)
    {
        (title, icon, number, explanation, price) = (titleText, pictureName, numberText, explanationText, coinCount);
        Rebuild();
    }

    protected override Component Build()
    {
        var goods = Layers(
            Icon("win-rays", 380),
            Icon(icon, 190),
            WhiteText(PersianUtil.ToLocalizeNumbers(number), 70, ButtonLook.Gold.Outline).At(.5f, 1, 150, -14)).Size(TextWidth, 260);
        thing = goods.Object.Add(new Block());
        return Notice(title, goods, explanation, Button(Row(14, Icon("coin", 66), Text(Digits(price))), BuyItem).AtLeast(360).Named("buy"));
    }

    public void BuyItem()
    {
        OnButtonClicked?.Invoke();
        PlayCloseSFX();
    }

    /// <summary>The shop may lie above: its goods would shine through.</summary>
    public override void OnPanelShownInTop() => thing.Alpha = 0;
    public override void OnTopPanelRemoved() => thing.Alpha = 1;
}
