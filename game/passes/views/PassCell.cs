using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// The state of a gift on a track. Ahead: the player hasn't reached its step. Locked: its track must be bought first.
/// </summary>
public enum CellState { Ahead, Locked, Claimable, Taken }

/// <summary>
/// A gift on a track: its picture, its amount on the plate below, and a sign for its state. It redraws itself when the state changes.
/// </summary>
/// <param name="cardPicture">The background. Its size is the size of the cell.</param>
sealed class PassCell(string cardPicture, Func<Component> makePicture, string text, Func<CellState> getState, Action<PassCell> onTapped)
    : View
{
    public const float PictureSize = 128, ChestSize = 168;

    CellState shownState;

    /// <summary>The distance from the cell's lower edge up to the middle of the text.</summary>
    public float TextAboveBottom { get; init; } = 48;

    /// <summary>The distance from the cell's centre up to the centre of the gift's picture.</summary>
    public float PictureAboveCentre { get; init; } = 8;

    public SkiaSharp.SKColor TextOutline { get; init; } = Look.Normal.Outline;

    /// <summary>Infinite boosters as their duration, everything else as "x2".</summary>
    public static string Amount(RewardItem item)
    {
        bool isInFullHours = item.Value % 60 == 0;
        return InventoryReward.Amount(item, onlyMinutes: !isInFullHours);
    }

    /// <summary>Infinite boosters as their duration, everything else as "X 2".</summary>
    public static string SpacedAmount(RewardItem item) => item.IsInfiniteForMinutes ? Amount(item) : $"X {Digits(item.Value)}";

    /// <summary>The round sign with the number of a step. Step 0 has a star instead.</summary>
    public static Component StepSign(int step, bool isReached, float size = 88)
    {
        return Layers(Icon(isReached ? "pass-step-reached" : "pass-step", size), StarOrNumber().At(.5f, .5f, 0, -2));

        Component StarOrNumber()
        {
            if (step == 0) return Icon("star", size * .5f);
            if (isReached) return WhiteText(Digits(step), size * .44f, Theme.Ink);
            return Heading(Digits(step)).Sized(size * .42f).OneLine();
        }
    }

    /// <summary>The picture of a card for five more moves.</summary>
    public static Component FiveMoves(float size) =>
        Layers(Icon("pass-five-moves", size), WhiteText($"+{Digits(5)}", size * .24f, Look.Normal.Outline).At(.5f, .5f, 0, -size * .06f));

    /// <summary>
    /// Finds the chest that a cell shows, so that the gift dialog can let it fly in. Null if the cell shows something else.
    /// </summary>
    public static Sprite? ChestOn(Component cell, string? picture) =>
        cell.Object.FindAllBelow<Sprite>().FirstOrDefault(sprite => sprite.Picture?.Name == picture);

    protected override Component Build()
    {
        shownState = getState();
        var card = Icon(cardPicture);
        float width = card.Picture!.Width;
        return Layers(
            shownState == CellState.Claimable ? Glow(width * 1.4f) : null,
            card,
            makePicture().At(.5f, .5f, 0, -PictureAboveCentre),
            Layers(WhiteText(text, 38, TextOutline)).Size(width - 44, 50).At(.5f, 1, 0, 25 - TextAboveBottom),
            StateSign()).Tap(() => onTapped(this)).Named(Object.Name);
    }

    static Component Glow(float width)
    {
        var glow = Icon("pass-cell-glow", width * 1.2f).At(.5f, .5f);
        glow.Object.ScaleTo(1.08f, .9).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return glow;
    }

    Component? StateSign() => shownState switch
    {
        CellState.Claimable =>
            Button(LocalizationTerms.General.Utils.Claim, () => onTapped(this)).Pad(14, 0).Size(148, 58).At(.5f, 1, 0, 36).Named("claim"),
        CellState.Taken => Icon("icon-check", 64).At(1, .5f, 10, 20),
        CellState.Locked => Icon("lock", 58).At(1, .2f, 8),
        _ => null,
    };

    protected override void Frame()
    {
        if (getState() == shownState) return;
        Rebuild();
        Inside.Punch(new(.1f, .1f, 0), .4, swings: 2);
    }
}
