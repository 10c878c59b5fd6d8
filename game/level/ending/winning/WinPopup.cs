using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>The celebration after a win, step by step: what was won, its flight to the counters, and what features add.</summary>
public sealed class WinPopup : BasePopup
{
    public const string Path = "popups/win";

    internal const float CrownSize = 300, PrizeSize = 112, TrayWidth = 590;
    const float CardWidth = 710, CardHeight = 590, CardDown = 150, RibbonWidth = 900, CrownUp = -352, PersonHeight = 700;
    const float TallWidth = 800, TallHeight = 880, TallDown = 66, GuestWidth = 400, ChildHeight = 560;
    const double CornerSeconds = 1.5, CrownAfter = .2, ConfettiEverySeconds = 2.6;

    // Lighter than behind other dialogs: the garden keeps its colours.
    static readonly SKColor lightShade = new(0x782A1030);

    LevelRuntimeModel level = null!;
    BaseWinStep[] steps = [];
    Action finished = () => { };
    BaseWinStep? current;
    Page card = null!, guest = null!;
    Box offers = null!, corners = null!;
    string guestNow = "agha-joon";

    internal Winnings Winnings { get; private set; } = null!;
    internal bool HasPaid { get; private set; }
    internal Component Crown { get; private set; } = null!;

    /// <param name="finished">Called when everything was shown and credited.</param>
    internal void Config(LevelRuntimeModel level, Winnings winnings, BaseWinStep[] steps, Action finished) =>
        (this.level, Winnings, this.steps, this.finished) = (level, winnings, steps, finished);

    protected override void OnCreated()
    {
        base.OnCreated();
        Object.Find<Shade>()!.Colour = lightShade;
        AnalyticsSourceSinkPref.ItemType = AnalyticsSourceSink.ItemTypeWin;
        PlindoAudio.Play(AudioLibrary.WIN_POP_UP);
        PlindoMusic.LowerMusicCore();
    }

    protected override void Started()
    {
        Begin(Celebrate());
        Begin(ShowSteps());
    }

    IEnumerator<Wait> Celebrate()
    {
        yield return Wait.Seconds(CrownAfter);
        Crown.Object.Throw("stars");
        while (true)
        {
            foreach (int side in new[] { -1, 1 }) Object.Throw("confetti", new Vector3(side * 760, -420, 0));
            yield return Wait.Seconds(ConfettiEverySeconds);
        }
    }

    IEnumerator<Wait> ShowSteps()
    {
        foreach (var step in steps) step.View = this;
        foreach (var step in steps.Where(step => step.CanShowThisStep()))
        {
            current = step;
            yield return Wait.For(Begin(step.Show()));  // one that fails ends alone
        }
        current = null;
        foreach (var debt in Winnings.Debts) debt.CreditAll();
        HasPaid = true;
        finished();
    }

    void Tapped() => current?.SkipOnTouch();

    /// <summary>The back key goes on, as a tap does: a reward is never turned down.</summary>
    public override void CloseSelf() => current?.Skip();

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>Something to tap in the lower corner, well away from the card's button.</summary>
    internal void Offer(View sign) => offers.Add(() => [sign]);

    /// <summary>The card shows something else from now on.</summary>
    internal void ShowCard(string title, bool waitsForTap, Func<Component> content) => card.Turn(() => Card(title, waitsForTap, content()));

    /// <summary>The same, grown into the place that the crown has left, with somebody else at its side.</summary>
    internal void ShowTallCard(string title, string guestName, bool waitsForTap, Func<Component> content)
    {
        card.Turn(() => Layers(Card(title, waitsForTap, content(), TallWidth, TallHeight).At(.5f, .5f, 0, TallDown - CardDown)));
        if (guestName == guestNow) return;
        guestNow = guestName;
        guest.Turn(() => Layers(Figure(guestName, guestName == "hazelnut" ? ChildHeight : PersonHeight, "happy").At(.5f, 1)).Size(GuestWidth, PersonHeight));
    }

    /// <summary>Slides into the lower corner, until it is closed.</summary>
    internal View ShowInCorner(Func<Component?> content)
    {
        var corner = new Page(() => content() ?? Space());
        corners.Add(() => [Part("corner", corner)]);
        corner.Seat().Offset = new(0, Theme.ScreenHeight / 2);
        corner.Slide(Vector2.Zero, CornerSeconds).With(Ease.OutBack);
        return corner;
    }

    internal static Component Tray(Component things) => Layers(things).Inset().Size(TrayWidth, 184);

    protected override Component Build() => Layers(
        Layers(Layers(Rays(2800).At(.5f, .5f)).At(.5f, .5f, 0, CrownUp)).Fill().Tap(Tapped).Named("go on"),
        Row(Theme.Gap * 1.5f, Each(Winnings.All, CounterOf)).At(0, 0, Theme.Margin + 10, Theme.Margin),
        Layers(
            Person(Figure("toranj", PersonHeight, "victory"), Side.Left, after: .12),
            Person(guest = new(() => Figure(guestNow, PersonHeight, "happy")), Side.Right, after: .22),
            corners = Layers().To(Side.Left).Down(),
            Layers(Crown = Layers(Icon(Winnings.Crown.Picture, CrownSize).Breathes()).PopsIn(CrownAfter), Medal()).At(.5f, .5f, 0, CrownUp),
            Layers(card = new(() => Card(LocalizationTerms.Core.Popup.LevelWin.Title, waitsForTap: true, Reward()))).Size(CardWidth, CardHeight).At(.5f, .5f, 0, CardDown),
            offers = Layers().At(0, 1, Theme.Margin + 10, -Theme.Inner - 8)).Size(Theme.ScreenWidth, Theme.ScreenHeight)).Fill();

    Component? Medal() => Winnings.Crown.Medal is { } medal ? Icon(medal, CrownSize / 2).PopsIn(3 * CrownAfter).At(1, .7f, CrownSize * .45f) : null;

    static Component CounterOf(Prize prize) => prize.Counter = Counter(Icon(prize.Picture, 74), Text("").Shows(() => prize.Shown, Digits));

    static Component Person(Component figure, Side side, double after) =>
        Layers(Layers(figure).PopsIn(after).To(side).Down()).Pad(130, 0, 130, 104).Fill();

    Component Card(string title, bool waitsForTap, Component content, float width = CardWidth, float height = CardHeight) => Layers(
        Column(Theme.Gap, content, waitsForTap ? Button(LocalizationTerms.General.Utils.Continue, Tapped).Size(472, 136) : null)
            .Pad(50, 100, 50, 44).On("panel").Size(width, height),
        Ribbon(title, RibbonWidth, level.DifficultyUi == DifficultyUi.Super ? "ribbon-purple" : "ribbon").At(.5f, 0, 0, -60));

    Component Reward() => Column(Theme.Gap,
        Row(Theme.Inner,
            level.DifficultyUi == DifficultyUi.Normal ? null : Icon(level.DifficultyUi == DifficultyUi.Super ? "emblem-super" : "emblem-hard", 64),
            Heading(string.Format(CultureInfo.InvariantCulture, LocalizationTerms.Core.Popup.LevelWin.LevelWon, Digits(Winnings.LevelNumber))).OneLine()),
        Tray(Row(Winnings.Currency == null ? 70 : 20, Winnings.All.Select(Amount).PopInTurn(CrownAfter, .12))));

    Component Amount(Prize prize)
    {
        float scale = Winnings.Currency == null ? 1 : .72f;
        var climbing = new ClimbingNumber(() => prize.Won, from: 0);
        var amount = Row(20 * scale, prize.OnCard = Icon(prize.Picture, PrizeSize * scale), Text("").Shows(() => climbing.Now, Digits).Sized(68 * scale).OneLine());
        amount.Object.Add(climbing);
        return amount;
    }
}
