using Wemble.Inventory;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>The dialog of the piggy bank. It shows the coins, how many are needed to buy them, and the button to buy them.</summary>
public sealed class PiggyBankPopup : BasePopup
{
    public const string Path = "popups/piggy-bank";

    const float BarWidth = 540, BarHeight = 60, MarkSize = 76, NumberWidth = 160;

    readonly PiggyBankConfigModel step = PiggyBankLogic.SelectPiggyStepModel();
    Figure pot = null!;
    Button? buyButton;

    /// <summary>The coins that the player has bought, until the dialog that hands them out is open.</summary>
    Debt? boughtCoins;
    string timeLeft = "";

    PiggyBankLogic Bank => Run.Get<PiggyBankLogic>();
    static int Coins => PiggyBankPrefs.CoinCount;
    bool HasEnoughCoins => Coins >= step.MidCoin;
    bool CanBeBought => PurchaseUtil.IsStoreReady && HasEnoughCoins;

    protected override bool HidesUnderOtherDialogs => true;

    protected override void OnCreated()
    {
        base.OnCreated();
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeOtherShops;  // reports name this screen
    }

    protected override void Enabled() => Bank.OnUpdate += UpdateUi;
    protected override void Disabled() => Bank.OnUpdate -= UpdateUi;

    /// <summary>The store may become ready while the dialog is open. The button is enabled then.</summary>
    protected override void LateFrame()
    {
        base.LateFrame();
        if (buyButton is { Usable: false } && CanBeBought) buyButton.Usable = true;
    }

    void UpdateUi()
    {
        if (PiggyBankPrefs.IsActive)
        {
            Rebuild();
            return;
        }

        // There is nothing left to buy, so the dialog closes. If a purchase is still running, the dialog closes after the purchase.
        if (!Bank.IsBeingBought) CloseSelf();
    }

    protected override Component Build() =>
        Panel(Look.Normal, LocalizationTerms.Meta.Popup.PiggyBank.Main.Title, CloseSelf, Row(50, Niche(), Offer()))
        .Wide(1300).Holding(InfoButton(ShowInfo).At(0, 0, -14, -24));

    Component Niche()
    {
        int shownCoins = Coins;  // the purchase empties the piggy bank, but the counter keeps its number while the pot opens
        pot = MoneyPot.Make(440, Coins);
        return Layers(Icon("pot-niche"), pot.Tap(() => MoneyPot.Wobble(pot)).At(.5f, 1, 0, -44), Counter("coin", () => shownCoins)
            .At(.5f, 1, 0, 14));
    }

    Component Offer()
    {
        bool isFull = PiggyBankPrefs.IsFull;
        buyButton = Prices.Button(step.MarketSku, step.Price, BuyCoin).AtLeast(440);
        buyButton.Usable = CanBeBought;
        return Column(30,
            Speech(isFull ? LocalizationTerms.Meta.Popup.PiggyBank.Main.FullDescription
                : LocalizationTerms.Meta.Popup.PiggyBank.Main.Description).Sized(40).Wide(BarWidth),
            isFull ? null : Layers(Gauge()).Pad(0, 76, 0, 50),
            Bank.IsCounting ? ClockStrip(Countdown(TimeLeft), 270, 64) : Space(height: isFull ? 0 : 64),
            buyButton);
    }

    /// <summary>The text of the countdown. After the purchase, it stays as it was.</summary>
    string TimeLeft()
    {
        if (PiggyBankPrefs.IsActive) timeLeft = PiggyBankIcon.UpdateTimeLeft(Bank);
        return timeLeft;
    }

    /// <summary>The progress bar, with a mark at the number of coins from which the piggy bank can be bought.</summary>
    Component Gauge()
    {
        int shownCoins = Coins;
        float Share(int coins) => step.FullCoin <= 0 ? 0 : (float)coins / step.FullCoin;
        float markX = BarWidth * Share(step.MidCoin);
        return Layers(
            Bar(BarWidth, () => Share(shownCoins), height: BarHeight),
            (HasEnoughCoins ? Tick(62) : Layers(Icon("pot-mark", MarkSize))).Size(MarkSize, MarkSize)
                .At(0, 0, markX - MarkSize / 2, -MarkSize),
            Number(step.MidCoin, markX), Number(step.FullCoin, BarWidth - 50));
    }

    static Component Number(int coins, float x) => Caption(Digits(coins)).OneLine().Wide(NumberWidth).At(0, 1, x - NumberWidth / 2, 58);

    void ShowInfo() => MainContainer.PopupManager.ShowDialog<PiggyBankInfoPopup>(PiggyBankInfoPopup.Path);

    void BuyCoin()
    {
        if (IsClosing || !HasEnoughCoins) return;
        var purchase = PiggyBankSeller.Purchase(step);
        Bank.IsBeingBought = true;
        Checkout.Buy(purchase, OnSuccess, OnFailure);

        void OnSuccess(Sale sale)
        {
            Bank.IsBeingBought = false;
            boughtCoins = sale.OwedGoods;  // the player gets these coins after the animation
            IsClosing = true;  // nothing can be tapped meanwhile
            Begin(OpenPot());
        }

        void OnFailure(PurchaseError error)
        {
            Bank.IsBeingBought = false;
            if (!PiggyBankPrefs.IsActive) CloseNow();  // an earlier payment was confirmed meanwhile, so there is nothing left to buy
            PiggyBankSeller.ReportFailure(purchase, error);
            Checkout.ShowFailure(error);
        }
    }

    /// <summary>Shows how the pot opens. Then another dialog hands out the coins.</summary>
    IEnumerator<Wait> OpenPot()
    {
        PlindoAudio.Play(AudioLibrary.COINS);
        yield return Wait.For(pot.Puppet.Play("open", loop: false).OnEvent(_ => pot.Object.StartBurst("pot-coins")));
        var coins = boughtCoins!;
        boughtCoins = null;  // from now on, the other dialog takes care of them
        GiftUnpackerPopup.Show(coins, skin: "orange");
        CloseNow();
    }

    /// <summary>If another screen has removed the dialog before the player got the bought coins, they are added to the stock now.</summary>
    protected override void Destroyed()
    {
        Bank.IsBeingBought = false;
        boughtCoins?.CreditAll();
    }
}
