using System.Collections.Immutable;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A corner of the garden among leaves: with the game's name, or with a sign that gives a hint.</summary>
sealed class LoadingScreen : View
{
    const int FirstLevelWithSpecials = 3;
    const double FrameSeconds = 1.61, SwingSeconds = 1.61, PlainSeconds = .7, SlideSeconds = .55;

    sealed record Scene(string Picture, string Hint, Func<string> Words, Placed[] Cast);

    static readonly ImmutableArray<Scene> scenes =
    [
        new("loading-garden#rest", "hint-rocket", () => LocalizationTerms.Meta.Loading.Rocket,
            [new Actor("toranj", 372, 1010, 559, "happy"), new Actor("cat-walking", 1530, 950, 310, "idle", IsMirrored: true)]),
        new("loading-tea#rest", "hint-bomb", () => LocalizationTerms.Meta.Loading.Bomb,
            [new Actor("nana-golab", 362, 1000, 549, "talk"), new Actor("hazelnut", 1560, 970, 470, "idle", IsMirrored: true)]),
        new("loading-night#rest", "hint-pinwheel", () => LocalizationTerms.Meta.Loading.Pinwheel,
            [new Actor("agha-joon", 366, 1010, 607, "idle"), new Actor("barbari", 1560, 950, 281, "idle", IsMirrored: true)]),
    ];

    LeafFrame? leaves;
    Component? frame;
    double readyAt;

    /// <summary>Which scene with its hint, in which frame; null: the name.</summary>
    public (int Scene, string Frame)? Hint { get; init; }

    /// <summary>The taxi crosses in place of scene and name: 1 to the right, -1 to the left.</summary>
    public int Ride { get; init; }

    /// <summary>What the player reads meanwhile.</summary>
    public LoadingWords Words { get; } = new();

    public bool IsReady => Clock.Time >= readyAt;

    /// <summary>Never the same twice in a row, and none that promises what the level does not give; null when that leaves none.</summary>
    public static int? AnotherScene(Random chance, int? last, int level)
    {
        int known = level switch { < FirstLevelWithSpecials => 0, FirstLevelWithSpecials => 2, _ => scenes.Length };
        int[] others = [.. Enumerable.Range(0, known).Where(scene => scene != last)];
        return others.Length > 0 ? others[chance.Next(others.Length)] : null;
    }

    protected override void Created()
    {
        readyAt = Clock.Time + (Hint == null ? PlainSeconds : FrameSeconds);
        Object.Add(new Shade { Colour = default });
    }

    protected override Component Build() => Ride != 0 ? Layers(Part("ride", new TaxiRide(Ride)).Cover()).Fill()
        : Hint is { } hint ? Sign(scenes[hint.Scene], hint.Frame) : Plain();

    Component Sign(Scene scene, string framePicture)
    {
        frame = Icon(framePicture).Cover();
        var sign = Layers(Icon("hint-sign"), Icon(scene.Hint).MirroredForRtl(), Text(scene.Words()).Sized(46).Wide(740).OneLine().At(.5f, 0, 0, 574)).Size(860, 716);
        sign.Object.Add(new Swinging(SwingSeconds));
        if (!IsReady)
        {
            frame.Object.Scale = new(3, 3, 1);
            frame.Object.ScaleTo(1, FrameSeconds).With(Ease.OutExpo);
        }
        return Layers(Part("scenery", new Scenery(scene.Picture, scene.Cast)).Cover(), frame, sign.At(.5f, 0, 0, 34), WordsBelow()).Fill();
    }

    Component Plain()
    {
        var scene = scenes[0];
        leaves = Part("leaves", new LeafFrame());
        return Layers(
            Part("scenery", new Scenery(scene.Picture, scene.Cast)).Cover(),
            leaves.Fill(),
            Logo().At(.5f, 0, 0, 210),
            WordsBelow()).Fill();
    }

    Component WordsBelow() => Part("words", Words).At(.5f, 1, 0, -150);

    /// <summary>Leaves and flowers give the view free.</summary>
    public void GiveWay()
    {
        leaves.OrNullIfGone()?.SlideOut();
        if (frame.OrNullIfGone() is { } around) around.Object.ScaleTo(1.6f, SlideSeconds).With(Ease.InQuad);
    }
}
