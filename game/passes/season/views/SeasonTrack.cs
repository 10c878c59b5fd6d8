using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>The steps along the garden's channel, golden gifts above and free ones below. The water stands where the player does.</summary>
/// <param name="tapped">Hears the step, whether it was the golden gift, and the cell.</param>
sealed class SeasonTrack(PassPlace place, Action<SeasonPassStepInfo, bool, Component> tapped) : View
{
    public const float Height = 740;
    const float StepWidth = 256, GroundWidth = 512, GoldY = 160, WaterY = 364, FreeY = 568, RockDegrees = 3, ButtonRoom = 26;
    const double FlowSeconds = 1, RockSeconds = 1.3;

    readonly SeasonPassConfig config = MainContainer.SeasonPassContainer.SeasonPassConfig;
    readonly SaesonPassSpriteContainer look = MainContainer.SeasonPassContainer.Look;
    readonly Dictionary<(int Step, bool IsVip), CellState> states = [];
    readonly Dictionary<(int Step, bool IsVip), Component> cells = [];
    readonly List<Sprite> water = [];
    readonly List<LayersBox> signs = [];
    Component front = null!;
    int stack = place.Stack;

    public PassPath Path { get; private set; } = null!;

    /// <summary>As far as the water has come.</summary>
    public int Reached { get; private set; } = place.Step;

    float Length => (config.SeasonPassStepInfos.Count + (config.MegaPrize == null ? 1 : 2.25f)) * StepWidth;
    bool IsMirrored => Run.Get<Reading>().RightToLeft;

    /// <summary>The column of the tickets comes first, and the mega prize takes two.</summary>
    float X(int step) => (step + (step == config.MegaPrize?.Step ? 2.1f : 1.5f)) * StepWidth;

    public Component? Cell(int step, bool isVip) => cells.GetValueOrDefault((step, isVip));
    public void JumpTo(int step) => Path.JumpTo(X(step));
    public Tween GlideTo(int step, double seconds) => Path.GlideTo(X(step), seconds);
    public void ShowStack(int count) => stack = count;

    /// <summary>The cells ask in every frame: they read these states, not the save.</summary>
    public void Refresh()
    {
        foreach (var step in config.OrdinarySteps)
        {
            states[(step.Step, false)] = SeasonGifts.StateOf(step.Step, isVip: false, Reached);
            states[(step.Step, true)] = SeasonGifts.StateOf(step.Step, isVip: true, Reached);
        }
        if (SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward < stack) stack = SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward;
    }

    protected override Component Build()
    {
        Refresh();
        return Path = Part("path", new PassPath(Length, Height, path => [.. Ground(path), .. Channel(path), .. Gifts(path)])).Fill();
    }

    IEnumerable<Component> Ground(PassPath path)
    {
        // They overlap by a hair, or a seam would show while they move.
        for (float x = 0; x < Length; x += GroundWidth)
            yield return path.Put(Layers().Size(GroundWidth + 2, Height).On(look.Ground), x + GroundWidth / 2, Height / 2, GroundWidth);
    }

    IEnumerable<Component> Channel(PassPath path)
    {
        for (float x = 0; x < Length; x += StepWidth)
        {
            water.Add(Icon("pass-water", StepWidth + 2));
            water[^1].FillsFromRight = IsMirrored;
            yield return path.Put(water[^1], x + StepWidth / 2, WaterY, StepWidth);
        }
        yield return front = Layers(Icon("pass-water-end").MirroredForRtl().At(.5f, .5f), Layers(Boat().MirroredForRtl()).At(.5f, .5f, 0, -26)).Size(0, 0).At(0, 0, 0, WaterY).Named("boat");
        Flood(X(Reached));
        foreach (var step in config.OrdinarySteps)
        {
            signs.Add(Layers(PassCell.StepSign(step.Step, step.Step <= Reached)));
            yield return path.Put(signs[^1], X(step.Step), WaterY + 4, StepWidth);
        }
    }

    static Sprite Boat()
    {
        var boat = Icon("pass-boat", 112);
        boat.Object.Value(-RockDegrees, RockDegrees, RockSeconds, angle => boat.Object.Angle = (float)angle).With(Ease.InOutSine).Loop(-1, yoyo: true);
        return boat;
    }

    /// <summary>Up to half a step past that place.</summary>
    void Flood(double x)
    {
        float end = (float)x + StepWidth / 2 - (x > X(config.OrdinarySteps.Last().Step) + StepWidth ? StepWidth / 2 : 0);
        for (int i = 0; i < water.Count; i++) water[i].Filled = Math.Clamp(end / StepWidth - i, 0, 1);
        front.Seat().Offset = new(end, 0);
    }

    public IEnumerator<Wait> FlowTo(int step)
    {
        GlideTo(step, FlowSeconds);
        yield return Wait.For(Object.Value(X(Reached), X(step), FlowSeconds, Flood).With(Ease.InOutSine));
        foreach (int gained in Enumerable.Range(Reached + 1, step - Reached).Where(gained => gained < signs.Count))
            signs[gained].Refill(() => [PassCell.StepSign(gained, isReached: true)]);
        Reached = step;
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
    }

    IEnumerable<Component> Gifts(PassPath path)
    {
        yield return path.Put(cells[(-1, true)] = Cell("tickets", isVip: true, () => Icon("golden-ticket", 176), Words.Golden, () => CellState.Ahead, _ => OfferTicket()), X(-1), GoldY, StepWidth);
        yield return path.Put(Cell("tickets", isVip: false, () => Icon("free-ticket", 176), LocalizationTerms.General.Utils.Free, () => CellState.Ahead, _ => { }), X(-1), FreeY, StepWidth);
        foreach (var step in config.OrdinarySteps)
        {
            yield return path.Put(Gift(step, isVip: false), X(step.Step), FreeY, StepWidth);
            yield return path.Put(Gift(step, isVip: true), X(step.Step), GoldY, StepWidth);
        }
        if (config.MegaPrize is { } mega)
            yield return path.Put(Part("mega prize", new SeasonPassMegaPrize(mega, () => stack, path, () => tapped(mega, true, this))), X(mega.Step), Height / 2 - 10, 2 * StepWidth);
    }

    static void OfferTicket()
    {
        if (!SeasonPassPref.IsVIP) SeasonPassVipPopup.Open();
    }

    Component Gift(SeasonPassStepInfo step, bool isVip)
    {
        var (prize, words) = Face(step, step.Reward(isVip));
        var gift = Cell($"{(isVip ? "golden" : "free")} {step.Step}", isVip, prize, words, () => states[(step.Step, isVip)], cell => tapped(step, isVip, cell));
        return cells[(step.Step, isVip)] = Layers(gift).Pad(0, ButtonRoom);
    }

    static Component Cell(string name, bool isVip, Func<Component> prize, string words, Func<CellState> state, Action<PassCell> tapped) =>
        Part(name, new PassCell(isVip ? "pass-cell-gold" : "pass-cell-free", prize, words, state, tapped)
        {
            Outline = isVip ? Look.Super.Outline : Look.Normal.Outline, WordsUp = isVip ? 48 : 50, PrizeDown = isVip ? -6 : -16,
        }).Size(216, isVip ? 300 : 270);

    (Func<Component> Prize, string Words) Face(SeasonPassStepInfo step, SeasonPassReward reward) => reward switch
    {
        { IsSingle: true } => (() => InventoryReward.Picture(reward.RewardItems[0], PassCell.PrizeSize), PassCell.Amount(reward.RewardItems[0])),
        { HasChest: true } => (() => Icon(look.ChestSprites[reward.ChestIcon], PassCell.ChestSize), Words.Chest),
        { HasTaskItem: true } => (() => Icon(look.TasksSprites[reward.IconIndex], PassCell.ChestSize), ServerWords.TermOrWords(step.stepTitle)),
        { IncreaseHeart: true } => (() => Icon("pass-hearts", 156), Words.Hearts.Replace("{0}", Digits(SeasonHearts.MaxWithBonus))),
        { ProfilePicture: true } => (() => Icon(look.ProfilePic, 140), Words.Portrait),
        { Has5ExtraMove: true } => (() => PassCell.FiveMoves(148), ""),
        _ => (() => Space(), ""),
    };
}
