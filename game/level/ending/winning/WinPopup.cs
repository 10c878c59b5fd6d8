using System.Globalization;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The celebration after a win, step by step: what was won, its flight to the counters, and what features add.</summary>
public sealed class WinPopup : BasePopup
{
    public const string Path = "popups/win";

    internal const float StarSize = 290, CoinSize = 108;
    const float CardWidth = 694, RibbonWidth = 880, PrizeWidth = 568;

    int level;
    Action finished = () => { };
    BaseWinStep? current;
    Box offers = null!;

    /// <summary>What the level pays. Steps may add to it; all is credited when they are over.</summary>
    public List<Debt> Rewards { get; } = [];
    public int Won(RewardType type) => Rewards.Sum(reward => reward.Left(type));

    /// <summary>Numbers on the counters: the stock, and what has already flown there.</summary>
    internal int CoinsShown { get; set; }
    internal int StarsShown { get; set; }

    internal Counter CoinCounter { get; private set; } = null!;
    internal Counter StarCounter { get; private set; } = null!;
    internal Component Coin { get; private set; } = null!;
    internal Component Star { get; private set; } = null!;

    /// <param name="finished">Called when everything was shown and credited.</param>
    public void Config(int level, Debt reward, Action finished)
    {
        (this.level, this.finished) = (level, finished);
        Rewards.Add(reward);
        CoinsShown = MainContainer.MetaInventory.CurrentCoin;
        StarsShown = MainContainer.MetaInventory.CurrentStar;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        AdsAnalytics.AnalyticsSourceSinkPref.ItemType = AdsAnalytics.AnalyticsSourceSink.ItemTypeWin;
        PlindoAudio.Play(AudioLibrary.WIN_POP_UP);
    }

    protected override void Started() => Begin(ShowSteps());

    IEnumerator<Wait> ShowSteps()
    {
        foreach (var step in Run.Get<WinSteps>().Make())
        {
            step.View = this;
            if (!step.CanShowThisStep()) continue;
            current = step;
            yield return Wait.For(step.Show());
            current = null;
        }
        foreach (var reward in Rewards) reward.CreditAll();
        finished();
    }

    void SkipStep() => current?.Skip();

    /// <summary>The back key goes on, as a tap does: a reward is never turned down.</summary>
    public override void CloseSelf() => SkipStep();

    /// <summary>Something to tap below the card.</summary>
    internal void Offer(View sign) => offers.Add(() => [sign]);

    protected override Component Build() => Layers(
        Layers(Rays()).Fill().Tap(SkipStep).Named("go on"),
        Row(Theme.Gap * 1.5f,
            StarCounter = Counter("star", () => StarsShown),
            CoinCounter = Counter("coin", () => CoinsShown)).At(0, 0, Theme.Margin + 10, Theme.Margin),
        Layers(
            Person("toranj", Side.Left),
            Person("agha-joon", Side.Right),
            Card().At(.5f, .5f, 0, 120),
            offers = Layers().At(.5f, 1, 0, -8)).Size(Theme.ScreenWidth, Theme.ScreenHeight)).Fill();

    static Component Rays()
    {
        var rays = Icon("win-rays", 2600).At(.5f, .5f, 0, -370);
        rays.Object.Value(0, 360, 90, angle => rays.Object.Angle = (float)angle).With(Ease.Linear).Loop(-1);
        return rays;
    }

    static Component Person(string name, Side side) => Layers(Figure(name, 650, "happy").To(side).Down()).Pad(180, 0, 180, 70).Fill();

    Component Card() => Layers(
        Column(Theme.Gap,
            Heading(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Core.Popup.LevelWin.LevelWon, Digits(level))),
            Row(70, Stars(), Coins()).Inset().Wide(PrizeWidth).High(180),
            Button(LocalizationTerms.General.Utils.Continue, SkipStep).Size(472, 136)).Pad(60, 120, 60, 48).On(Run.Get<Pictures>().Of("panel")).Wide(CardWidth),
        Star = Icon("star", StarSize).At(.5f, 0, 0, -300),
        Ribbon(LocalizationTerms.Core.Popup.LevelWin.Title, RibbonWidth).At(.5f, 0, 0, -60));

    Component? Stars() => Won(RewardType.Star) is > 0 and var stars ? Amount(Icon("star", CoinSize), Text(Digits(stars))) : null;

    Component Coins()
    {
        int most = 0;  // it stays when the coins have gone to the stock
        var climbing = new ClimbingNumber(() => most = Math.Max(most, Won(RewardType.Coin)), from: 0);
        var amount = Amount(Coin = Icon("coin", CoinSize), Text("").Shows(() => climbing.Now, Digits));
        amount.Object.Add(climbing);
        return amount;
    }

    static Component Amount(Component picture, Label number) => Row(22, picture, number.Sized(64).OneLine());
}
