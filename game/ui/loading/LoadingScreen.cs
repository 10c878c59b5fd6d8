using System.Collections.Immutable;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// What the player sees while a scene is loaded: a part of the garden with the game's logo or with a hint, or a taxi ride.
/// </summary>
sealed class LoadingScreen : View
{
    /// <summary>The first level with rockets and bombs.</summary>
    const int FirstLevelWithSpecials = 3;

    const double HintFrameSeconds = 1.61, SwingSeconds = 1.61, MinSecondsWithoutHint = .7, HintFrameExitSeconds = .55;

    /// <summary>A hint about the game, and the part of the garden in which it is shown.</summary>
    /// <param name="Garden">The painted background.</param>
    /// <param name="Picture">Shows what the text explains.</param>
    /// <param name="Figures">The figures in front of the background.</param>
    sealed record GardenHint(string Garden, string Picture, Func<string> Text, Placed[] Figures);

    static readonly ImmutableArray<GardenHint> hints =
    [
        new("loading-garden#rest", "hint-rocket", () => LocalizationTerms.Meta.Loading.Rocket,
            [new Actor("toranj", 340, 1010, 559, "happy"), new Actor("cat-walking", 1530, 950, 310, "idle", IsMirrored: true)]),
        new("loading-tea#rest", "hint-bomb", () => LocalizationTerms.Meta.Loading.Bomb,
            [new Actor("nana-golab", 362, 1000, 549, "talk"), new Actor("hazelnut", 1560, 970, 470, "idle", IsMirrored: true)]),
        new("loading-night#rest", "hint-pinwheel", () => LocalizationTerms.Meta.Loading.Pinwheel,
            [new Actor("agha-joon", 356, 1010, 607, "idle"), new Actor("barbari", 1560, 950, 281, "idle", IsMirrored: true)]),
    ];

    LeafFrame? leaves;
    Component? hintFrame;
    double readyAt;

    /// <summary>
    /// The result of <see cref="DrawHintIndex"/>, and the picture of the frame around the hint. Null: the logo is shown in place of a hint.
    /// </summary>
    public (int Index, string Frame)? Hint { get; init; }

    /// <summary>For a taxi ride in place of the garden: 1 if the taxi drives to the right, -1 to the left. 0: no taxi.</summary>
    public int TaxiDirection { get; init; }

    /// <summary>The text that asks the player to wait.</summary>
    public LoadingWords Words { get; } = new();

    /// <summary>Whether the first animation has ended.</summary>
    public bool IsReady => Clock.Time >= readyAt;

    /// <summary>Chooses a random hint that is useful for the next level, but not the last one again.</summary>
    /// <returns>Null if none is possible.</returns>
    public static int? DrawHintIndex(Random random, int? lastIndex, int nextLevel)
    {
        // The hints explain the rocket, the bomb and the pinwheel, in this order. The first level with specials has no pinwheels yet.
        int possibleCount = hints.Length;
        if (nextLevel < FirstLevelWithSpecials) possibleCount = 0;
        else if (nextLevel == FirstLevelWithSpecials) possibleCount = 2;
        int[] others = [.. Enumerable.Range(0, possibleCount).Where(index => index != lastIndex)];
        return others.Length > 0 ? others[random.Next(others.Length)] : null;
    }

    protected override void Created()
    {
        readyAt = Clock.Time + (Hint == null ? MinSecondsWithoutHint : HintFrameSeconds);
        Object.Add(new Shade { Colour = default });  // keeps taps from what lies below
    }

    protected override Component Build()
    {
        if (TaxiDirection != 0) return Layers(Part("ride", new TaxiRide(TaxiDirection)).Cover()).Fill();
        if (Hint is { } hint) return GardenWithHint(hints[hint.Index], hint.Frame);
        return GardenWithLogo();
    }

    Component GardenWithHint(GardenHint hint, string framePicture)
    {
        hintFrame = Icon(framePicture).Cover();
        var sign = Layers(
            Icon("hint-sign"),
            Icon(hint.Picture).MirroredForRtl(),
            Text(hint.Text()).Sized(46).Wide(740).OneLine().At(.5f, 0, 0, 574)).Size(860, 716);
        sign.Object.Add(new Swinging(SwingSeconds));
        if (!IsReady)  // if the screen is rebuilt later, the frame stays as it is
        {
            hintFrame.Object.Scale = new(3, 3, 1);
            hintFrame.Object.ScaleTo(1, HintFrameSeconds).With(Ease.OutExpo);
        }
        return Layers(
            Part("scenery", new Scenery(hint.Garden, hint.Figures)).Cover(),
            hintFrame,
            sign.At(.5f, 0, 0, 34),
            WordsBelow()).Fill();
    }

    Component GardenWithLogo()
    {
        var hint = hints[0];  // only its garden and figures are shown
        leaves = Part("leaves", new LeafFrame());
        return Layers(
            Part("scenery", new Scenery(hint.Garden, hint.Figures)).Cover(),
            leaves.Fill(),
            Logo().At(.5f, 0, 0, 210),
            WordsBelow()).Fill();
    }

    Component WordsBelow() => Part("words", Words).At(.5f, 1, 0, -150);

    /// <summary>Moves the leaves or the frame out of the screen, while the loading screen fades out.</summary>
    public void SlideOut()
    {
        leaves.OrNullIfGone()?.SlideOut();
        hintFrame.OrNullIfGone()?.Object.ScaleTo(1.6f, HintFrameExitSeconds).With(Ease.InQuad);
    }
}
