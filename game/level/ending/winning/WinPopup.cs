using System.Globalization;
using System.Numerics;
using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// The win dialog. It shows its steps one after the other: the reward, how the reward flies to the counters, and what features add. In the
/// middle is a card, above it the main prize, and on both sides a character.
/// </summary>
public sealed class WinPopup : BasePopup
{
    public const string Path = "popups/win";

    internal const float MainPrizeSize = 300, PrizeSize = 112, TrayWidth = 590;
    const float CardWidth = 710, CardHeight = 590, CardBelowMiddle = 150, RibbonWidth = 900, MainPrizeUp = -352, AdultHeight = 700;
    const float TallCardWidth = 800, TallCardHeight = 880, TallCardBelowMiddle = 66, FigureWidth = 400, ChildHeight = 560;
    const double CornerSlideSeconds = 1.5, SecondsBeforeMainPrize = .2, SecondsBetweenConfetti = 2.6;

    /// <summary>The shade behind this dialog is lighter than behind others, so that the colours of the garden stay visible.</summary>
    static readonly SKColor lightShade = new(0x782A1030);

    LevelRuntimeModel level = null!;
    BaseWinStep[] steps = [];
    Action finished = () => { };
    BaseWinStep? currentStep;
    SwitchingView card = null!;

    /// <summary>The character to the right of the card. Toranj stands on the left.</summary>
    SwitchingView figureBesideCard = null!;
    string characterBesideCard = "agha-joon";

    /// <summary>In the lower corner where lines start: on the left in English, on the right in Persian.</summary>
    Box videoOfferBox = null!;

    /// <summary>In the lower left corner, in both languages.</summary>
    Box cornerBox = null!;

    internal Winnings Winnings { get; private set; } = null!;

    /// <summary>Whether the <see cref="Winnings.RewardsToCredit"/> are in the stock. Those that are added later aren't credited.</summary>
    internal bool HasCreditedRewards { get; private set; }

    /// <summary>The large picture above the card.</summary>
    internal Component MainPrizeIcon { get; private set; } = null!;

    /// <summary>The medal beside the <see cref="MainPrizeIcon"/>. Null outside a contest.</summary>
    internal Sprite? MedalIcon { get; private set; }

    /// <param name="finished">Called when all steps were shown and the reward is in the stock.</param>
    internal void Config(LevelRuntimeModel level, Winnings winnings, BaseWinStep[] steps, Action finished)
    {
        this.level = level;
        Winnings = winnings;
        this.steps = steps;
        this.finished = finished;
    }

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
        Begin(ThrowConfetti());
        Begin(ShowSteps());
    }

    IEnumerator<Wait> ThrowConfetti()
    {
        yield return Wait.Seconds(SecondsBeforeMainPrize);
        MainPrizeIcon.Object.StartBurst("stars");
        while (true)
        {
            foreach (int side in new[] { -1, 1 }) Object.StartBurst("confetti", new Vector3(side * 760, -420, 0));
            yield return Wait.Seconds(SecondsBetweenConfetti);
        }
    }

    IEnumerator<Wait> ShowSteps()
    {
        foreach (var step in steps) step.View = this;
        foreach (var step in steps)
        {
            if (!step.CanShowThisStep()) continue;
            currentStep = step;
            // Run each step in its own routine, so that a failing step doesn't stop the others.
            yield return Wait.For(Begin(step.Show()));
        }
        currentStep = null;
        foreach (var reward in Winnings.RewardsToCredit) reward.CreditAll();
        HasCreditedRewards = true;
        finished();
    }

    void OnTapped() => currentStep?.SkipOnTouch();

    /// <summary>The back key doesn't close the dialog, but goes on to the next step, like a tap.</summary>
    public override void CloseSelf() => currentStep?.Skip();

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>Shows a button for a video in a lower corner, away from the card's button, so that nobody taps it by mistake.</summary>
    internal void ShowVideoOffer(View button) => videoOfferBox.Add(() => [button]);

    /// <summary>Replaces the content of the card.</summary>
    /// <param name="waitsForTap">Whether the card has a button that leads to the next step.</param>
    internal void ShowCard(string title, bool waitsForTap, Func<Component> content) =>
        card.SwitchTo(() => Card(title, waitsForTap, content()));

    /// <summary>
    /// Replaces the card by a taller one, which also fills the place of the main prize. The main prize must have flown to its counter
    /// before.
    /// </summary>
    /// <param name="characterBesideCard">The character to the right of the card.</param>
    /// <param name="waitsForTap">Whether the card has a button that leads to the next step.</param>
    internal void ShowTallCard(string title, string characterBesideCard, bool waitsForTap, Func<Component> content)
    {
        const float belowUsualCard = TallCardBelowMiddle - CardBelowMiddle;
        card.SwitchTo(() =>
        {
            var tallCard = Card(title, waitsForTap, content(), TallCardWidth, TallCardHeight);
            return Layers(tallCard.At(.5f, .5f, 0, belowUsualCard));
        });
        if (characterBesideCard == this.characterBesideCard) return;
        this.characterBesideCard = characterBesideCard;
        float height = characterBesideCard == "hazelnut" ? ChildHeight : AdultHeight;
        figureBesideCard.SwitchTo(() =>
        {
            var figure = Figure(characterBesideCard, height, "happy");
            return Layers(figure.At(.5f, 1)).Size(FigureWidth, AdultHeight);
        });
    }

    /// <summary>Lets something slide into the lower left corner. It stays there until the returned view is closed.</summary>
    internal View ShowInCorner(Func<Component?> content)
    {
        var corner = new SwitchingView(() => content() ?? Space());
        cornerBox.Add(() => [Part("corner", corner)]);
        corner.Layout().Offset = new(0, Theme.ScreenHeight / 2);
        corner.Slide(Vector2.Zero, CornerSlideSeconds).With(Ease.OutBack);
        return corner;
    }

    /// <summary>The field on the card in which the prizes stand.</summary>
    internal static Component Tray(Component content) => Layers(content).Inset().Size(TrayWidth, 184);

    protected override Component Build() => Layers(
        Layers(Layers(Rays(2800).At(.5f, .5f)).At(.5f, .5f, 0, MainPrizeUp)).Fill().Tap(OnTapped).Named("go on"),
        Layers(
            Character(Figure("toranj", AdultHeight, "victory"), Side.Left, after: .12),
            Character(figureBesideCard = new(() => Figure(characterBesideCard, AdultHeight, "happy")), Side.Right, after: .22),
            cornerBox = Layers().To(Side.Left).AtBottom(),
            Layers(
                MainPrizeIcon = Layers(Icon(Winnings.MainPrize.Picture, MainPrizeSize).Breathes()).PopsIn(SecondsBeforeMainPrize),
                MedalIcon = Medal())
                .At(.5f, .5f, 0, MainPrizeUp),
            Layers(card = new(() => Card(LocalizationTerms.Core.Popup.LevelWin.Title, waitsForTap: true, Reward())))
                .Size(CardWidth, CardHeight).At(.5f, .5f, 0, CardBelowMiddle),
            videoOfferBox = Layers().At(0, 1, Theme.Margin + 10, -Theme.Inner - 8)).Size(Theme.ScreenWidth, Theme.ScreenHeight),
        // In front of Toranj, because the hat that she throws reaches this high.
        Row(Theme.Gap * 1.5f, Each(Winnings.All, CounterOf)).At(0, 0, Theme.Margin + 10, Theme.Margin)).Fill();

    /// <summary>In a tournament, a medal hangs beside the main prize.</summary>
    Sprite? Medal()
    {
        string? medal = Winnings.MainPrize.Medal;
        if (medal == null) return null;
        return Icon(medal, MainPrizeSize / 2).PopsIn(3 * SecondsBeforeMainPrize).At(1, .7f, MainPrizeSize * .45f);
    }

    Component CounterOf(Prize prize)
    {
        prize.Counter = Counter(Icon(prize.Picture, 74), Text("").Shows(() => prize.ShownStock, Digits));
        if (Winnings.EventCurrency != null) prize.Counter.Wide(232);  // three usual ones would reach the handle of a contest's cup
        return prize.Counter;
    }

    static Component Character(Component figure, Side side, double after) =>
        Layers(Layers(figure).PopsIn(after).To(side).AtBottom()).Pad(130, 0, 130, 104).Fill();

    Component Card(string title, bool waitsForTap, Component content, float width = CardWidth, float height = CardHeight) => Layers(
        Column(Theme.Gap, content, waitsForTap ? Button(LocalizationTerms.General.Utils.Continue, OnTapped).Size(472, 136) : null)
            .Pad(50, 100, 50, 44).On("panel").Size(width, height),
        Ribbon(title, RibbonWidth, level.DifficultyUi == DifficultyUi.Super ? "ribbon-purple" : "ribbon").At(.5f, 0, 0, -60));

    /// <summary>The first content of the card: which level was won, and the prizes.</summary>
    Component Reward()
    {
        string levelWon = string.Format(
            CultureInfo.InvariantCulture, LocalizationTerms.Core.Popup.LevelWin.LevelWon, Digits(Winnings.LevelNumber));
        return Column(Theme.Gap,
            Row(Theme.Inner, DifficultyEmblem(), Heading(levelWon).OneLine()),
            Tray(Row(Winnings.EventCurrency == null ? 70 : 20, Winnings.All.Select(Amount).PopInTurn(SecondsBeforeMainPrize, .12))));
    }

    Component? DifficultyEmblem()
    {
        if (level.DifficultyUi == DifficultyUi.Normal) return null;
        return Icon(level.DifficultyUi == DifficultyUi.Super ? "emblem-super" : "emblem-hard", 64);
    }

    Component Amount(Prize prize)
    {
        float scale = Winnings.EventCurrency == null ? 1 : .72f;  // three prizes need more space than two
        prize.CardIcon = Icon(prize.Picture, PrizeSize * scale);
        return Row(20 * scale, prize.CardIcon, Text("").Shows(() => prize.ShownWon, Digits).Sized(68 * scale).OneLine());
    }
}
