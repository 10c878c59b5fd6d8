using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>How a gift of a track stands. Locked: its track is not bought.</summary>
public enum CellState { Ahead, Locked, Claimable, Taken }

/// <summary>A gift on a track: its picture, its amount on the plate below, and the sign of its state, which it follows by itself.</summary>
/// <param name="back">The picture of the card; the cell is as large as that.</param>
sealed class PassCell(string back, Func<Component> prize, string words, Func<CellState> state, Action<PassCell> tapped) : View
{
    public const float PrizeSize = 128, ChestSize = 168;

    CellState shown;

    /// <summary>From the lower edge up to the middle of the words, and from the cell's middle down to the prize's.</summary>
    public float WordsUp { get; init; } = 48;
    public float PrizeDown { get; init; } = -8;
    public SkiaSharp.SKColor Outline { get; init; } = Look.Normal.Outline;

    /// <summary>Coins by their number, the endless kinds by their time, all others as "×2".</summary>
    public static string Amount(RewardItem item) => item.Type == RewardType.Coin ? Digits(item.Value) : InventoryReward.Amount(item, onlyMinutes: item.Value % 60 > 0);

    /// <summary>The number of a step; the first one bears a star.</summary>
    public static Component StepSign(int step, bool isReached, float size = 88) => Layers(
        Icon(isReached ? "pass-step-reached" : "pass-step", size),
        step == 0 ? Icon("star", size * .5f).At(.5f, .5f, 0, -2)
            : (isReached ? WhiteText(Digits(step), size * .44f, Theme.Ink) : Heading(Digits(step)).Sized(size * .42f).OneLine()).At(.5f, .5f, 0, -2));

    /// <summary>The card for five more moves.</summary>
    public static Component FiveMoves(float size) =>
        Layers(Icon("pass-five-moves", size), WhiteText($"+{Digits(5)}", size * .24f, Look.Normal.Outline).At(.5f, .5f, 0, -size * .06f));

    /// <summary>The chest on a cell, which the gift dialog then opens; null: it bears something else.</summary>
    public static Sprite? ChestOn(Component cell, string? picture) => cell.Object.FindAllBelow<Sprite>().FirstOrDefault(sprite => sprite.Picture?.Name == picture);

    protected override Component Build()
    {
        shown = state();
        var card = Icon(back);
        float width = card.Picture!.Width;
        return Layers(
            shown == CellState.Claimable ? Glow(width * 1.4f) : null,
            card,
            prize().At(.5f, .5f, 0, PrizeDown),
            Layers(WhiteText(words, 38, Outline)).Size(width - 44, 50).At(.5f, 1, 0, 25 - WordsUp),
            Sign()).Tap(() => tapped(this)).Named(Object.Name);
    }

    static Component Glow(float width)
    {
        var glow = Icon("pass-cell-glow", width * 1.2f).At(.5f, .5f);
        glow.Object.ScaleTo(1.08f, .9).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return glow;
    }

    Component? Sign() => shown switch
    {
        CellState.Claimable => Button(LocalizationTerms.General.Utils.Claim, () => tapped(this)).Pad(14, 0).Size(148, 58).At(.5f, 1, 0, 36).Named("claim"),
        CellState.Taken => Icon("icon-check", 64).At(1, .5f, 10, 20),
        CellState.Locked => Icon("lock", 58).At(1, .2f, 8),
        _ => null,
    };

    protected override void Frame()
    {
        if (state() == shown) return;
        Rebuild();
        Inside.Punch(new(.1f, .1f, 0), .4, swings: 2);
    }
}
