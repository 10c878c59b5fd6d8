using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Offers a booster or tool for coins. It stays open after a tap on the price: the code that opened it closes it.</summary>
public sealed class PurchaseNoticePopup : MessagePopup
{
    public const string Path = "popups/purchase-notice";

    string title = "", icon = "rocket", number = "", explanation = "";
    int price;
    Block goodsFade = null!;

    public Action? OnButtonClicked { get; set; }
    public override bool ShowsCoinBalance => true;
    public void AddOnClickListener(Action callback) => OnButtonClicked = callback;

    public void Config(string titleText, string pictureName, string numberText, string explanationText, int coinCount)
    {
        title = titleText;
        icon = pictureName;
        number = numberText;
        explanation = explanationText;
        price = coinCount;
        Rebuild();
    }

    protected override Component Build()
    {
        var goods = Layers(
            Icon("win-rays", 380),
            Icon(icon, 190),
            WhiteText(PersianUtil.ToLocalizeNumbers(number), 70, ButtonLook.Gold.Outline).At(.5f, 1, 150, -14)).Size(TextWidth, 260);
        goodsFade = goods.Object.Add(new Block());
        return Notice(title, goods, explanation,
            Button(Row(14, Icon("coin", 66), Text(Digits(price))), BuyItem).AtLeast(360).Named("buy"));
    }

    public void BuyItem()
    {
        OnButtonClicked?.Invoke();
        PlayCloseSFX();
    }

    /// <summary>Hides the goods while another dialog is above, such as the shop. Otherwise they could be seen through it.</summary>
    public override void OnPanelShownInTop() => goodsFade.Alpha = 0;
    public override void OnTopPanelRemoved() => goodsFade.Alpha = 1;
}
