using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>The pot in its niche, how far it is from its mark, and its price.</summary>
public sealed class PiggyBankPopup : BasePopup
{
    public const string Path = "popups/piggy-bank";

    const float BarWidth = 540, BarHeight = 60, MarkSize = 76, NumberWidth = 160;

    readonly PiggyBankConfigModel step = PiggyBankLogic.SelectPiggyStepModel();
    Figure pot = null!;
    Button? buy;
    Debt? bought;
    string timeLeft = "";

    PiggyBankLogic Bank => Run.Get<PiggyBankLogic>();
    static int Coins => PiggyBankPrefs.CoinCount;
    bool IsReady => Coins >= step.MidCoin;
    bool CanBeBought => PurchaseUtil.IsStoreReady && IsReady;

    protected override bool HidesUnderOtherDialogs => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeOtherShops;
    }

    protected override void Enabled() => Bank.OnUpdate += UpdateUi;
    protected override void Disabled() => Bank.OnUpdate -= UpdateUi;

    /// <summary>A store that gets ready late brings its price, and the button wakes with it.</summary>
    protected override void LateFrame()
    {
        base.LateFrame();
        if (buy is { Usable: false } && CanBeBought) buy.Usable = true;
    }

    /// <summary>A bank that was just bought is shown as it was, to be opened. One whose payment came late has nothing left to sell.</summary>
    void UpdateUi()
    {
        if (PiggyBankPrefs.IsActive) Rebuild();
        else if (!Bank.IsBeingBought) CloseSelf();
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.PiggyBank.Main.Title, CloseSelf, Row(50, Niche(), Offer()))
        .Wide(1300).Holding(InfoButton(ShowInfo).At(0, 0, -14, -24));

    Component Niche()
    {
        int shown = Coins;
        pot = MoneyPot.Make(440, Coins);
        return Layers(Icon("pot-niche"), pot.Tap(() => MoneyPot.Wobble(pot)).At(.5f, 1, 0, -44), Counter("coin", () => shown).At(.5f, 1, 0, 14));
    }

    Component Offer()
    {
        bool isFull = PiggyBankPrefs.IsFull;
        buy = Prices.Button(step.MarketSku, step.Price, BuyCoin).AtLeast(440);
        buy.Usable = CanBeBought;
        return Column(30,
            Speech(isFull ? LocalizationTerms.Meta.Popup.PiggyBank.Main.FullDescription : LocalizationTerms.Meta.Popup.PiggyBank.Main.Description).Sized(40).Wide(BarWidth),
            isFull ? null : Layers(Gauge()).Pad(0, 76, 0, 50),
            Bank.IsCounting ? ClockStrip(Countdown(TimeLeft), 270, 64) : Space(height: isFull ? 0 : 64),
            buy);
    }

    string TimeLeft() => timeLeft = PiggyBankPrefs.IsActive ? PiggyBankIcon.TimeLeft(Bank) : timeLeft;

    Component Gauge()
    {
        int shown = Coins;
        float Share(int coins) => step.FullCoin <= 0 ? 0 : (float)coins / step.FullCoin;
        float mark = BarWidth * Share(step.MidCoin);
        return Layers(
            Bar(BarWidth, () => Share(shown), height: BarHeight),
            (IsReady ? Tick(62) : Layers(Icon("pot-mark", MarkSize))).Size(MarkSize, MarkSize).At(0, 0, mark - MarkSize / 2, -MarkSize),
            Number(step.MidCoin, mark), Number(step.FullCoin, BarWidth - 50));
    }

    static Component Number(int coins, float along) => Caption(Digits(coins)).OneLine().Wide(NumberWidth).At(0, 1, along - NumberWidth / 2, 58);

    void ShowInfo() => MainContainer.PopupManager.ShowDialog<PiggyBankInfoPopup>(PiggyBankInfoPopup.Path);

    void BuyCoin()
    {
        if (IsClosing || !IsReady) return;
        var purchase = PiggyBankSeller.Purchase(step);
        Bank.IsBeingBought = true;
        Checkout.Buy(purchase, sale =>
        {
            Bank.IsBeingBought = false;
            PurchaseSuccess(sale.Debt);
        }, error =>
        {
            Bank.IsBeingBought = false;
            if (!PiggyBankPrefs.IsActive) CloseNow();
            PiggyBankSeller.Failed(purchase, error);
            Checkout.ShowFailure(error);
        });
    }

    /// <summary>It is paid for: the pot opens, and the gift dialog hands out its coins.</summary>
    void PurchaseSuccess(Debt coins)
    {
        (bought, IsClosing) = (coins, true);
        Begin(Open());
    }

    IEnumerator<Wait> Open()
    {
        PlindoAudio.Play(AudioLibrary.COINS);
        yield return Wait.For(pot.Puppet.Play("open", loop: false).OnEvent(_ => pot.Object.Throw("pot-coins")));
        var coins = bought!;
        bought = null;
        GiftUnpackerPopup.Show(coins, skin: "orange");
        CloseNow();
    }

    /// <summary>Another screen may have swept it away.</summary>
    protected override void Destroyed()
    {
        Bank.IsBeingBought = false;
        bought?.CreditAll();
    }
}
