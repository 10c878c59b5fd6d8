using System.Globalization;
using System.Numerics;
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

    const float PanelWidth = 694, RibbonWidth = 880, StarSize = 290;

    Action finished = () => { };
    BaseWinStep? current;

    public LevelManager Level { get; private set; } = null!;

    /// <summary>What the level pays. Steps may add to it; it is credited when all of them are over.</summary>
    public Debt Reward { get; private set; } = null!;

    /// <summary>Numbers on the counters: the stock, and what has already flown there.</summary>
    public int CoinsShown { get; set; }
    public int StarsShown { get; set; }

    internal Counter Coins { get; private set; } = null!;
    internal Counter Stars { get; private set; } = null!;
    internal Component BigStar { get; private set; } = null!;
    internal Component? Star { get; private set; }
    internal Component Coin { get; private set; } = null!;
    internal Label CoinsWon { get; private set; } = null!;
    internal Component Card { get; private set; } = null!;

    /// <param name="finished">Pays the reward and leaves the level.</param>
    public void Config(LevelManager level, Debt reward, Action finished)
    {
        (Level, Reward, this.finished) = (level, reward, finished);
        CoinsShown = MainContainer.MetaInventory.CurrentCoin;
        StarsShown = MainContainer.MetaInventory.CurrentStar;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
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
        finished();
    }

    void SkipStep() => current?.Skip();

    /// <summary>The back key goes on, as a tap does: a reward is never turned down.</summary>
    public override void CloseSelf() => SkipStep();

    protected override Component Build() => Layers(
        Layers(Rays()).Fill().Tap(SkipStep).Named("go on"),
        Row(Theme.Gap * 1.5f,
            Stars = Counter("star", () => StarsShown),
            Coins = Counter("coin", () => CoinsShown)).At(0, 0, Theme.Margin + 10, Theme.Margin),
        Person("toranj", "happy", Side.Left),
        Person("agha-joon", "happy", Side.Right),
        Card = Prize().At(.5f, .5f, 0, 150)).Fill();

    Component Rays()
    {
        var rays = Icon("win-rays", 2600).At(.5f, .5f, 0, -340);
        rays.Object.Value(0, 360, 90, angle => rays.Object.Angle = (float)angle).With(Ease.Linear).Loop(-1);
        return rays;
    }

    static Component Person(string name, string mood, Side side) =>
        Layers(Figure(name, 650, mood).To(side).Down()).Pad(190, 0, 190, 40).Fill();

    Component Prize() => Layers(
        Column(Theme.Gap,
            Heading(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Core.Popup.LevelWin.LevelWon, Digits(Level.CurrentLevelData.LevelNumber))),
            Row(70,
                Reward.Left(RewardType.Star) is > 0 and var stars ? Won(Star = Icon("star", 108), Text(Digits(stars))) : null,
                Won(Coin = Icon("coin", 108), CoinsWon = Text(Digits(Reward.Left(RewardType.Coin))))).Inset().Wide(568).High(180),
            Button(LocalizationTerms.General.Utils.Continue, SkipStep).Size(472, 136)).Pad(60, 120, 60, 48).On(Run.Get<Pictures>().Of("panel")).Wide(PanelWidth),
        BigStar = Icon("star", StarSize).At(.5f, 0, 0, -300),
        Ribbon(LocalizationTerms.Core.Popup.LevelWin.Title, RibbonWidth).At(.5f, 0, 0, -60));

    static Component Won(Component icon, Label number) => Row(22, icon, number.Sized(64).OneLine());
}
