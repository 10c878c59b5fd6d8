using Wemble.Ui;
using static Wemble.Host.Parts;

namespace Wemble.Passes;

/// <summary>The rug with its steps: a premium card above each, a free one below, and the medal where the player stands.</summary>
/// <param name="tapped">Hears the step, the card and its cell.</param>
sealed class MiniTrack(MiniSeasonPassContainer pass, int reached, Action<int, MiniSeasonPassCardModel, PassCell> tapped) : View
{
    public const float Height = 668;

    const float StepWidth = 224, Lead = 28, PremiumY = 153, RugY = 340, FreeY = 508, ButtonRoom = 26;
    const double GlideSeconds = 1;

    readonly List<MiniSeasonPassStepModel> steps = pass.Definition.MiniSeasonPassStepModels;
    readonly MiniSeasonPassProgressData progress = pass.Progress;
    readonly List<LayersBox> signs = [];
    Component marker = null!;

    public PassPath Path { get; private set; } = null!;
    public Component FirstPremium { get; private set; } = null!;
    public Component FirstFree { get; private set; } = null!;

    /// <summary>As far as the show has come.</summary>
    public int Reached { get; private set; } = reached;

    float Middle(int step) => Lead + (Math.Min(step, steps.Count - 1) + .5f) * StepWidth;

    protected override Component Build() => Path = Part("path", new PassPath(2 * Lead + steps.Count * StepWidth, Height, Lay)).Fill();

    IEnumerable<Component?> Lay(PassPath path)
    {
        signs.Clear();
        for (int i = 0; i <= steps.Count; i++) yield return path.Put(Icon("mini-rug", StepWidth + 1), Lead + i * StepWidth, RugY, StepWidth);
        foreach (var step in steps)
        {
            int index = step.stepIndex;
            var (premium, free) = (Cell(index, step.premiumCardModel, "premium"), Cell(index, step.freeCardModel, "free"));
            var withButton = Layers(free).Pad(0, ButtonRoom);
            if (index == 0) (FirstPremium, FirstFree) = (premium, withButton);
            signs.Add(Layers(Sign(index)));
            yield return path.Put(signs[index], Middle(index), RugY, StepWidth);
            yield return path.Put(premium, Middle(index), PremiumY, StepWidth);
            yield return path.Put(withButton, Middle(index), FreeY, StepWidth);
        }
        yield return marker = Layers(Icon(pass.Medal, 84)).Size(84, 84).At(0, 0, MarkerAt(Reached), RugY - 42);
    }

    float MarkerAt(int step) => Middle(step) + StepWidth / 2 - 42 - (step >= steps.Count - 1 ? Lead : 0);

    Component Sign(int step) => PassCell.StepSign(step, step <= Reached, 76);

    PassCell Cell(int step, MiniSeasonPassCardModel card, string row) =>
        Part($"{row} {step}", new PassCell(pass.AssetModel.CardOf(card.cardType), () => Prize(card), Words(card), () => progress.StateOf(step, card, Reached), cell => tapped(step, card, cell))
        {
            WordsUp = 50, PrizeDown = -24, Outline = card.cardType == MiniSeasonPassCardType.Premium ? Look.Hard.Outline : Look.Normal.Outline,
        });

    Component Prize(MiniSeasonPassCardModel card) => card.IsChest ? Icon(pass.AssetModel.rewardAssetModel.chestSprite, 144)
        : card.IsMoreHearts ? Icon("pass-hearts", 140) : InventoryReward.Picture(card.singleRewardItem, 116);

    static string Words(MiniSeasonPassCardModel card) => card.IsChest ? LocalizationTerms.Meta.Pass.Chest
        : card.IsMoreHearts ? LocalizationTerms.Meta.Pass.Hearts.Replace("{0}", MiniSeasonPassPremiumPopup.HeartsWithBonus) : PassCell.Amount(card.singleRewardItem);

    public Tween GlideTo(int step) => Path.GlideTo(Middle(step), GlideSeconds);

    /// <summary>The medal rolls on to that step; then its cards open.</summary>
    public IEnumerator<Wait> WalkTo(int step)
    {
        GlideTo(step);
        yield return Wait.For(Object.Value(MarkerAt(Reached), MarkerAt(step), GlideSeconds, x => marker.At(0, 0, (float)x, RugY - 42)).With(Ease.InOutSine));
        int before = Reached;
        Reached = step;
        for (int i = before + 1; i <= step && i < signs.Count; i++)
        {
            signs[i].Refill(() => [Sign(i)]);
            if (signs[i].Object.ActiveInTree) signs[i].Object.Throw("glitter");
        }
    }
}
