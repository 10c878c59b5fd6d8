using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>One animated picture of the intro, with a sentence below.</summary>
/// <param name="animate">Starts the animations of the picture.</param>
sealed class CinematicSlide(Func<string> words, Scenery scenery, Action<Scenery> animate) : View
{
    const float CentreX = 960, CentreY = 540, Height = 1080, ZoomedScale = 1.035f;
    const double AnimationSeconds = 4.5;  // a little longer than a slide is shown

    /// <summary>
    /// While one slide replaces another, the old sentence fades out in this share of the time, and then the new one fades in.
    /// </summary>
    const double SentenceFadeOutShare = 1 / 3.0;

    Block wholeSlide = null!;
    Label sentence = null!;

    /// <summary>The place of the sentence, from 0 at the left to 1 at the right. It stands beside figures in the foreground.</summary>
    float sentenceX = .5f;
    float sentenceWidth = 1700;

    /// <summary>Which part of the picture stays visible in a wide window: -1 is the lower edge, 0 the middle, 1 the upper edge.</summary>
    float keptEdge;

    /// <summary>How long the slide fades in over the one before it.</summary>
    public double FadeInSeconds { get; set; }

    /// <summary>All pictures of the intro, so that they can be loaded before it begins.</summary>
    public static IEnumerable<Picture> Pictures(Pictures all) =>
        all.InGroup("screens").Where(picture => picture.Name.StartsWith("intro-", StringComparison.Ordinal));

    public static IEnumerable<CinematicSlide> All() =>
    [
        new(() => LocalizationTerms.Meta.Intro.Arrival, new("intro-1-arrival#rest",
            new Prop("taxi", 875, 762, 520), new Actor("mr-notatall", 1100, 875, 429, "talk", IsMirrored: true),
            new Actor("toranj", 650, 900, 375, "happy", IsMirrored: true),
            FullSize("intro-1-arrival#front"), FullSize("intro-1-arrival#leaves")),
            TaxiArrives) { keptEdge = -.8f },
        new(() => LocalizationTerms.Meta.Intro.Fountain, new("intro-2-fountain#rest",
            new Actor("toranj", 649, 819, 503, "sad"), new Actor("agha-joon", 1375, 837, 559, "talk", IsMirrored: true),
            FullSize("intro-2-fountain#front"), FullSize("intro-2-fountain#leaves")),
            scene => LeavesDrift(scene["intro-2-fountain#leaves"])) { keptEdge = -.4f },
        new(() => LocalizationTerms.Meta.Intro.Wheat, new("intro-3-wheat#rest",
            new Actor("nana-golab", 383, 664, 656, "talk"), new Actor("toranj", 1412, 672, 668, "work", IsMirrored: true),
            new Prop("intro-3-wheat#wheat", 927.5f, 730, Height)),
            scene => scene["intro-3-wheat#wheat"].Punch(new(.12f, .12f, 0), .8, swings: 3).After(.8)) { keptEdge = .5f },
        new(() => LocalizationTerms.Meta.Intro.Doors, new("intro-4-doors#rest", FullSize("intro-4-doors#windows"),
            new Actor("agha-joon", 649, 500, 347, "sad"), new Actor("toranj", 804, 557, 312, "sad")), WindowsFlicker),
        new(() => LocalizationTerms.Meta.Intro.Promise, new("intro-5-promise#rest", FullSize("intro-5-promise#dream"),
            new Actor("toranj", 330, 1010, 571, "happy"), new Prop("wheat-1", 590, 1010, 250)),
            DreamGrows) { sentenceX = .82f, sentenceWidth = 1120 },
    ];

    /// <summary>A layer that is as large as the whole picture.</summary>
    static Prop FullSize(string part) => new(part, CentreX, CentreY, Height);

    static void TaxiArrives(Scenery scene)
    {
        var taxi = scene["taxi"];
        var place = taxi.Position;
        taxi.Position = place - new Vector3(700, -180, 0);
        taxi.MoveTo(place, 1.3).With(Ease.OutCubic);
        LeavesDrift(scene["intro-1-arrival#leaves"]);
    }

    static void LeavesDrift(SceneObject leaves) =>
        leaves.MoveTo(leaves.Position + new Vector3(130, -90, 0), AnimationSeconds).With(Ease.InOutSine);

    /// <summary>The light in the windows flickers, as from lamps inside the house.</summary>
    static void WindowsFlicker(Scenery scene)
    {
        var windows = scene["intro-4-doors#windows"];
        var light = windows.Find<Sprite>()!;
        windows.Animate(1, .72, .9, alpha => light.Alpha = (float)alpha).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    /// <summary>The thought bubble with Toranj's dream grows out of the plate of wheat.</summary>
    static void DreamGrows(Scenery scene)
    {
        var dream = scene["intro-5-promise#dream"];
        var place = dream.Position;
        var size = dream.Scale;
        dream.Position = scene.PlaceOf(new(590, 640));  // the plate
        dream.Scale = default;
        dream.MoveTo(place, 1.1).With(Ease.OutBack, overshoot: .8).After(.7);
        dream.ScaleTo(size, 1.1).With(Ease.OutBack, overshoot: .8).After(.7);
    }

    protected override void Created() => wholeSlide = Object.Add(new Block { FadesAsOne = true });

    /// <summary>Called when the next slide begins to fade in.</summary>
    /// <param name="slideFadeSeconds">How long the next slide fades in.</param>
    public void FadeOutSentence(double slideFadeSeconds) =>
        Object.Animate(1, 0, slideFadeSeconds * SentenceFadeOutShare, alpha => sentence.Alpha = (float)alpha);

    protected override Component Build()
    {
        var scene = Part("scenery", scenery).Cover();
        sentence = Text(words()).Sized(58).Coloured(Theme.CreamWhite, Theme.Ink);
        float x = TranslationUtil.IsRTL() ? 1 - sentenceX : sentenceX;  // in Persian the layout counts x from the right
        return Layers(scene, sentence.Wide(sentenceWidth).At(x, 1, 0, -70)).Fill();
    }

    protected override void Started()
    {
        if (FadeInSeconds > 0) FadeIn();
        animate(scenery);
        scenery.Object.ScaleTo(ZoomedScale, AnimationSeconds).With(Ease.Linear);
    }

    /// <summary>
    /// Fades in the slide. Its sentence follows when the old one has gone, because two overlapping sentences can't be read.
    /// </summary>
    void FadeIn()
    {
        wholeSlide.Alpha = 0;
        sentence.Alpha = 0;
        Object.Animate(0, 1, FadeInSeconds, alpha => wholeSlide.Alpha = (float)alpha);
        double delay = FadeInSeconds * SentenceFadeOutShare;
        Object.Animate(0, 1, FadeInSeconds * (1 - SentenceFadeOutShare), alpha => sentence.Alpha = (float)alpha).After(delay);
    }

    /// <summary>Moves the picture so that its important part stays visible in a wide window, which cuts off some of its height.</summary>
    protected override void LateFrame()
    {
        float hiddenHeight = Math.Max(0, scenery.Layout().Size.Y - this.Layout().Size.Y);
        scenery.Layout().Offset = new(0, keptEdge * hiddenHeight / 2);
    }
}
