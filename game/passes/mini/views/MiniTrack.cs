using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>
/// The track of the mini pass: a rug with a sign for each step, premium gifts above it and free gifts below. A marker with the picture of
/// a medal shows the player's step.
/// </summary>
/// <param name="reachedStep">The player's step before the animation of the medals.</param>
/// <param name="onCardTapped">Called with the step, the tapped card, and the cell that shows it.</param>
sealed class MiniTrack(MiniSeasonPassContainer pass, int reachedStep, Action<int, MiniSeasonPassCardModel, PassCell> onCardTapped) : View
{
    public const float Height = 668;

    const float StepWidth = 224, Margin = 28, PremiumY = 153, RugY = 340, FreeY = 508, ButtonRoom = 26, MarkerSize = 84;
    const double ScrollSeconds = 1, MarkerFadeSeconds = 1, SecondsBeforeScroll = .5;

    /// <summary>By how many pixels the pieces of the rug overlap. Otherwise gaps would be visible while the track moves.</summary>
    const float Overlap = 1;

    readonly List<MiniSeasonPassStepModel> steps = pass.Definition.MiniSeasonPassStepModels;
    readonly MiniSeasonPassProgressData progress = pass.Progress;
    readonly List<LayersBox> stepSigns = [];
    Sprite marker = null!;

    public PassPath Path { get; private set; } = null!;
    public Component FirstPremiumCell { get; private set; } = null!;
    public Component FirstFreeCell { get; private set; } = null!;

    /// <summary>The step up to which the animation has moved the player's marker.</summary>
    public int ReachedStep { get; private set; } = reachedStep;

    /// <summary>
    /// The centre of a step's column. Big prizes raise the player's step number above the last step. The last column is used then.
    /// </summary>
    float CentreX(int step) => Margin + (Math.Min(step, steps.Count - 1) + .5f) * StepWidth;

    protected override Component Build()
    {
        Path = Part("path", new PassPath(2 * Margin + steps.Count * StepWidth, Height, MakeParts)).Fill();
        return Path;
    }

    IEnumerable<Component?> MakeParts(PassPath path)
    {
        stepSigns.Clear();
        // The pieces of the rug are centred on the edges of the steps.
        for (int edge = 0; edge <= steps.Count; edge++)
        {
            float edgeX = Margin + edge * StepWidth;
            yield return path.Put(Icon("mini-rug", StepWidth + Overlap), edgeX, RugY, StepWidth);
        }
        foreach (var step in steps)
        {
            int index = step.stepIndex;
            var premium = MakeCell(index, step.premiumCardModel, "premium");
            var free = MakeCell(index, step.freeCardModel, "free");

            // The claim button juts out below the cell. The padding makes room for it.
            var freeWithButton = Layers(free).Pad(0, ButtonRoom);
            if (index == 0)
            {
                // The tutorial highlights these two.
                FirstPremiumCell = premium;
                FirstFreeCell = freeWithButton;
            }
            var sign = Layers(MakeStepSign(index));
            stepSigns.Add(sign);
            yield return path.Put(sign, CentreX(index), RugY, StepWidth);
            yield return path.Put(premium, CentreX(index), PremiumY, StepWidth);
            yield return path.Put(freeWithButton, CentreX(index), FreeY, StepWidth);
        }
        marker = Icon(pass.Medal, MarkerSize);
        yield return PlaceMarker();
    }

    /// <summary>Places the player's marker between their step and the next one. On the last step there is no marker.</summary>
    Component PlaceMarker()
    {
        marker.Alpha = ReachedStep + 1 < steps.Count ? 1 : 0;
        float left = CentreX(ReachedStep) + (StepWidth - MarkerSize) / 2;

        // (0, 0) is the upper corner of the track. dx and dy count from there.
        return marker.At(x: 0, y: 0, dx: left, dy: RugY - MarkerSize / 2);
    }

    Component MakeStepSign(int step) => PassCell.StepSign(step, step <= ReachedStep, 76);

    PassCell MakeCell(int step, MiniSeasonPassCardModel card, string row)
    {
        string cardPicture = pass.AssetModel.CardOf(card.cardType);
        var cell = new PassCell(cardPicture, makePicture: () => MakePicture(card), TextOf(card), GetState, OnTapped)
        {
            TextAboveBottom = 50,
            PictureAboveCentre = 24,
            // Premium cards are red, so their text has a dark red outline.
            TextOutline = card.cardType == MiniSeasonPassCardType.Premium ? Look.Hard.Outline : Look.Normal.Outline,
        };
        return Part($"{row} {step}", cell);

        CellState GetState() => progress.StateOf(step, card, ReachedStep);
        void OnTapped(PassCell tappedCell) => onCardTapped(step, card, tappedCell);
    }

    Component MakePicture(MiniSeasonPassCardModel card)
    {
        if (card.IsChest) return Icon(pass.AssetModel.rewardAssetModel.chestSprite, 144);
        if (card.IsMoreHearts) return Icon("pass-hearts", 140);
        return InventoryReward.Picture(card.singleRewardItem, 116);
    }

    static string TextOf(MiniSeasonPassCardModel card)
    {
        if (card.IsChest) return LocalizationTerms.Meta.Pass.Chest;
        if (card.IsMoreHearts) return LocalizationTerms.Meta.Pass.Hearts.Replace("{0}", MiniSeasonPassPremiumPopup.MaxHeartsText);
        return PassCell.SpacedAmount(card.singleRewardItem);
    }

    public Tween ScrollTo(int step) => Path.ScrollTo(CentreX(step), ScrollSeconds);

    /// <summary>
    /// Lets the player's marker disappear and appear again at a later step. The gifts up to there can be taken afterwards.
    /// </summary>
    public IEnumerator<Wait> MovePlayerMarkerTo(int step)
    {
        FadeMarker(from: marker.Alpha, to: 0);
        yield return Wait.Seconds(SecondsBeforeScroll);
        yield return Wait.For(ScrollTo(step));
        int stepBefore = ReachedStep;
        ReachedStep = step;  // MakeStepSign and the cells use it
        for (int i = stepBefore + 1; i <= step && i < stepSigns.Count; i++) ReplaceSign(i);
        PlaceMarker();
        FadeMarker(from: 0, to: marker.Alpha);
    }

    void FadeMarker(float from, float to) =>
        Object.Animate(from, to, MarkerFadeSeconds, alpha => marker.Alpha = (float)alpha);

    void ReplaceSign(int step)
    {
        var sign = stepSigns[step];
        sign.Refill(() => [MakeStepSign(step)]);
        if (sign.Object.ActiveInTree) sign.Object.StartBurst("glitter");
    }
}
