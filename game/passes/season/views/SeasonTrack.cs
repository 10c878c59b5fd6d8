using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>
/// The track of the season: a channel with a sign for each step, golden gifts (VIP) above it and free gifts below. The channel is filled
/// with water up to the player's step, and a boat floats there.
/// </summary>
/// <param name="onGiftTapped">Called with the step, whether the golden gift was tapped, and the cell.</param>
sealed class SeasonTrack(PassPlace place, Action<SeasonPassStepInfo, bool, Component> onGiftTapped) : View
{
    public const float Height = 740;
    const float StepWidth = 256, GroundWidth = 512, GoldY = 160, WaterY = 364, FreeY = 568, BoatTiltDegrees = 3, ButtonRoom = 26;
    const double FlowSeconds = 1, SecondsBeforeFlow = .5, BoatFadeSeconds = 1, BoatTiltSeconds = 1.3;

    /// <summary>
    /// By how many pixels neighbouring pictures of the ground and the water overlap. Otherwise gaps would be visible while the track moves.
    /// </summary>
    const float Overlap = 2;

    /// <summary>The number of the column before step 0, which shows the two tickets.</summary>
    public const int TicketColumn = -1;

    readonly SeasonPassConfig config = MainContainer.SeasonPassContainer.SeasonPassConfig;
    readonly SaesonPassSpriteContainer look = MainContainer.SeasonPassContainer.Look;
    readonly Dictionary<(int Step, bool IsVip), CellState> giftStates = [];
    readonly Dictionary<(int Step, bool IsVip), Component> cells = [];
    readonly List<Sprite> water = [];
    readonly List<LayersBox> stepSigns = [];
    Component waterEndWithBoat = null!;
    Sprite boat = null!;

    /// <summary>How many mega prizes the track shows as waiting for the player.</summary>
    int shownMegaPrizes = place.WaitingPrizes;

    public PassPath Path { get; private set; } = null!;

    /// <summary>The step up to which the animation has filled the channel.</summary>
    public int ReachedStep { get; private set; } = place.Step;

    /// <summary>The steps need one column each, the tickets one more, and the mega prize is wider than the other steps.</summary>
    float Length => (config.SeasonPassStepInfos.Count + (config.MegaPrize == null ? 1 : 2.25f)) * StepWidth;

    /// <summary>The centre of a step's column. The tickets come before step 0, and the mega prize is as wide as two steps.</summary>
    float X(int step)
    {
        bool isMegaPrize = step == config.MegaPrize?.Step;
        return (step + (isMegaPrize ? 2.1f : 1.5f)) * StepWidth;
    }

    public Component? FindCell(int step, bool isVip) => cells.GetValueOrDefault((step, isVip));
    public Tween ScrollTo(int step, double seconds, bool isSilent = false) => Path.ScrollTo(X(step), seconds, isSilent);
    public void ShowMegaPrizes(int count) => shownMegaPrizes = count;

    /// <summary>
    /// Updates the states of all gifts. The cells ask for their state in every frame, so the states are kept here instead of being read
    /// from the stored values each time.
    /// </summary>
    public void Refresh()
    {
        foreach (var step in config.OrdinarySteps)
        {
            giftStates[(step.Step, false)] = SeasonGifts.StateOf(step.Step, isVip: false, ReachedStep);
            giftStates[(step.Step, true)] = SeasonGifts.StateOf(step.Step, isVip: true, ReachedStep);
        }
        HideTakenMegaPrizes();
    }

    void HideTakenMegaPrizes()
    {
        int waitingMegaPrizes = SeasonPassPref.TimesReachMegaPrizeAndDidntGetReward;
        bool wasMegaPrizeTaken = waitingMegaPrizes < shownMegaPrizes;
        if (wasMegaPrizeTaken) shownMegaPrizes = waitingMegaPrizes;
    }

    protected override Component Build()
    {
        Refresh();
        Path = Part("path", new PassPath(Length, Height, path => [.. Ground(path), .. WaterChannel(path), .. Gifts(path)])).Fill();
        return Path;
    }

    IEnumerable<Component> Ground(PassPath path)
    {
        for (float x = 0; x < Length; x += GroundWidth)
        {
            var ground = Layers().Size(GroundWidth + Overlap, Height).On(look.Ground);
            yield return path.Put(ground, x + GroundWidth / 2, Height / 2, GroundWidth);
        }
    }

    IEnumerable<Component> WaterChannel(PassPath path)
    {
        for (float x = 0; x < Length; x += StepWidth)
        {
            var section = Icon("pass-water", StepWidth + Overlap);
            section.FillsFromRight = Run.Get<Reading>().RightToLeft;
            water.Add(section);
            yield return path.Put(section, x + StepWidth / 2, WaterY, StepWidth);
        }
        var waterEnd = Icon("pass-water-end").MirroredForRtl().At(.5f, .5f);
        boat = RockingBoat().MirroredForRtl().At(.5f, .5f, dy: -26);

        // FillWaterTo() moves the end of the water and the boat along the track together.
        waterEndWithBoat = Layers(waterEnd, boat).Size(0, 0).Named("boat");
        yield return waterEndWithBoat.At(0, 0, dy: WaterY);
        FillWaterTo(X(ReachedStep));

        foreach (var step in config.OrdinarySteps)
        {
            // Layers() puts the sign into a box, so that ShowAsReached can replace the sign.
            var sign = Layers(PassCell.StepSign(step.Step, step.Step <= ReachedStep));
            stepSigns.Add(sign);
            yield return path.Put(sign, X(step.Step), WaterY + 4, StepWidth);
        }
    }

    static Sprite RockingBoat()
    {
        var boat = Icon("pass-boat", 112);
        boat.Object.Animate(-BoatTiltDegrees, BoatTiltDegrees, BoatTiltSeconds, angle => boat.Object.Angle = (float)angle)
            .With(Ease.InOutSine).Loop(-1, yoyo: true);
        return boat;
    }

    /// <summary>
    /// Fills the channel up to this point, and half a step beyond it. At the mega prize the water ends at the point itself.
    /// </summary>
    void FillWaterTo(double x)
    {
        bool isAtMegaPrize = x > X(config.OrdinarySteps.Last().Step) + StepWidth;
        float end = (float)x + StepWidth / 2;
        if (isAtMegaPrize) end -= StepWidth / 2;
        for (int i = 0; i < water.Count; i++) water[i].FilledShare = Math.Clamp(end / StepWidth - i, 0, 1);
        waterEndWithBoat.Layout().Offset = new(end, 0);
    }

    /// <summary>The boat disappears, the water flows to a later step, and the boat appears again there.</summary>
    public IEnumerator<Wait> FlowTo(int step)
    {
        FadeBoat(from: 1, to: 0);
        yield return Wait.Seconds(SecondsBeforeFlow);
        ScrollTo(step, FlowSeconds, isSilent: true);  // the track scrolls while the water flows
        yield return Wait.For(Object.Animate(X(ReachedStep), X(step), FlowSeconds, FillWaterTo).With(Ease.InOutSine));
        for (int i = ReachedStep + 1; i <= step && i < stepSigns.Count; i++) ShowAsReached(i);
        ReachedStep = step;
        FadeBoat(from: 0, to: 1);
        PlindoAudio.Play(AudioLibrary.REACHING_TARGET);
    }

    void FadeBoat(float from, float to) => Object.Animate(from, to, BoatFadeSeconds, alpha => boat.Alpha = (float)alpha);

    void ShowAsReached(int step) => stepSigns[step].Refill(() => [PassCell.StepSign(step, isReached: true)]);

    IEnumerable<Component> Gifts(PassPath path)
    {
        var goldenTicket = MakeTicket(isVip: true, "golden-ticket", Words.Golden, onTapped: OfferTicket);
        cells[(TicketColumn, true)] = goldenTicket;  // the tutorial highlights it
        yield return path.Put(goldenTicket, X(TicketColumn), GoldY, StepWidth);

        var freeTicket = MakeTicket(isVip: false, "free-ticket", LocalizationTerms.General.Utils.Free, onTapped: () => { });
        yield return path.Put(freeTicket, X(TicketColumn), FreeY, StepWidth);

        foreach (var step in config.OrdinarySteps)
        {
            yield return path.Put(MakeGift(step, isVip: false), X(step.Step), FreeY, StepWidth);
            yield return path.Put(MakeGift(step, isVip: true), X(step.Step), GoldY, StepWidth);
        }

        // The mega prize stands at the end of the track and is twice as wide as a step. Players can win this golden gift several times.
        if (config.MegaPrize is not { } megaStep) yield break;
        const bool IsVip = true;
        var megaPrize = new SeasonPassMegaPrize(
            megaStep, getWaitingCount: () => shownMegaPrizes, path, claim: () => onGiftTapped(megaStep, IsVip, this));
        yield return path.Put(Part("mega prize", megaPrize), X(megaStep.Step), Height / 2 - 10, 2 * StepWidth);
    }

    static Component MakeTicket(bool isVip, string picture, string text, Action onTapped) =>
        MakeCell("tickets", isVip, () => Icon(picture, 176), text, () => CellState.Ahead, _ => onTapped());

    static void OfferTicket()
    {
        if (!SeasonPassPref.IsVIP) SeasonPassVipPopup.Open();
    }

    Component MakeGift(SeasonPassStepInfo step, bool isVip)
    {
        var (makePicture, text) = PictureAndText(step, step.Reward(isVip));
        string name = $"{(isVip ? "golden" : "free")} {step.Step}";
        var gift = MakeCell(name, isVip, makePicture, text, () => giftStates[(step.Step, isVip)], cell => onGiftTapped(step, isVip, cell));

        // The claim button juts out below the cell. The padding makes room for it.
        var cellWithButton = Layers(gift).Pad(0, ButtonRoom);
        cells[(step.Step, isVip)] = cellWithButton;
        return cellWithButton;
    }

    static Component MakeCell(
        string name, bool isVip, Func<Component> makePicture, string text, Func<CellState> getState, Action<PassCell> onTapped) =>
        Part(name, new PassCell(isVip ? "pass-cell-gold" : "pass-cell-free", makePicture, text, getState, onTapped)
        {
            TextOutline = isVip ? Look.Super.Outline : Look.Normal.Outline,
            TextAboveBottom = isVip ? 48 : 50,
            PictureAboveCentre = isVip ? 6 : 16,
        }).Size(216, isVip ? 300 : 270);

    (Func<Component> MakePicture, string Text) PictureAndText(SeasonPassStepInfo step, SeasonPassReward reward) => reward switch
    {
        { IsSingle: true } =>
            (() => InventoryReward.Picture(reward.RewardItems[0], PassCell.PictureSize),
                InventoryReward.Amount(reward.RewardItems[0], onlyMinutes: true)),
        { HasChest: true } => (() => Icon(look.ChestSprites[reward.ChestIcon], PassCell.ChestSize), Words.Chest),
        { HasTaskItem: true } =>
        (() => Icon(look.TasksSprites[reward.IconIndex], PassCell.ChestSize), ServerWords.TranslateIfTerm(step.stepTitle)),
        { IncreaseHeart: true } => (() => Icon("pass-hearts", 156), Words.Hearts.Replace("{0}", Digits(SeasonHearts.MaxWithBonus))),
        { ProfilePicture: true } => (() => Icon(look.ProfilePic, 140), Words.Portrait),
        { Has5ExtraMove: true } => (() => PassCell.FiveMoves(148), ""),
        _ => (() => Space(), ""),
    };
}
