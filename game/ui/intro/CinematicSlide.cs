using System.Numerics;
using static Wemble.Host.Parts;

namespace Wemble.Ui;

/// <summary>One picture of the opening, alive, with a sentence below.</summary>
sealed class CinematicSlide(Func<string> words, Scenery scenery, Action<Scenery> move) : View
{
    const float Middle = 960, Centre = 540, Height = 1080, Nearer = 1.035f;
    const double Seconds = 4.5, Hushing = 1 / 3.0;

    Block block = null!;
    Label sentence = null!;

    // Beside whoever stands in front.
    float wordsAt = .5f, wordsWidth = 1700;

    /// <summary>A wide window cuts the picture: -1 keeps its lower edge, 1 its upper one.</summary>
    float keeps;

    /// <summary>In so many seconds, over the slide before it.</summary>
    public double FadesIn { get; set; }

    /// <summary>To be read before the first slide is shown.</summary>
    public static IEnumerable<Picture> Pictures(Pictures all) => all.InGroup("screens").Where(p => p.Name.StartsWith("intro-", StringComparison.Ordinal));

    public static IEnumerable<CinematicSlide> All() =>
    [
        new(() => LocalizationTerms.Meta.Intro.Arrival, new("intro-1-arrival#rest",
            new Prop("taxi", 875, 762, 520), new Actor("mr-notatall", 1100, 875, 429, "talk", IsMirrored: true),
            new Actor("toranj", 650, 900, 375, "happy", IsMirrored: true), Whole("intro-1-arrival#front"), Whole("intro-1-arrival#leaves")), Arrive) { keeps = -.8f },
        new(() => LocalizationTerms.Meta.Intro.Fountain, new("intro-2-fountain#rest",
            new Actor("toranj", 649, 819, 503, "sad"), new Actor("agha-joon", 1375, 837, 559, "talk", IsMirrored: true),
            Whole("intro-2-fountain#front"), Whole("intro-2-fountain#leaves")), s => Drift(s["intro-2-fountain#leaves"])) { keeps = -.4f },
        new(() => LocalizationTerms.Meta.Intro.Wheat, new("intro-3-wheat#rest",
            new Actor("nana-golab", 383, 664, 656, "talk"), new Actor("toranj", 1412, 672, 668, "work", IsMirrored: true),
            new Prop("intro-3-wheat#wheat", 927.5f, 730, Height)), s => s["intro-3-wheat#wheat"].Punch(new(.12f, .12f, 0), .8, swings: 3).After(.8)) { keeps = .5f },
        new(() => LocalizationTerms.Meta.Intro.Doors, new("intro-4-doors#rest", Whole("intro-4-doors#windows"),
            new Actor("agha-joon", 649, 500, 347, "sad"), new Actor("toranj", 804, 557, 312, "sad")), Flicker),
        new(() => LocalizationTerms.Meta.Intro.Promise, new("intro-5-promise#rest", Whole("intro-5-promise#dream"),
            new Actor("toranj", 330, 1010, 571, "happy"), new Prop("wheat-1", 590, 1010, 250)), Dream) { wordsAt = .82f, wordsWidth = 1120 },
    ];

    /// <summary>A part that lies over the whole picture.</summary>
    static Prop Whole(string part) => new(part, Middle, Centre, Height);

    static void Arrive(Scenery scene)
    {
        var taxi = scene["taxi"];
        var place = taxi.Position;
        taxi.Position = place - new Vector3(700, -180, 0);
        taxi.MoveTo(place, 1.3).With(Ease.OutCubic);
        Drift(scene["intro-1-arrival#leaves"]);
    }

    static void Drift(SceneObject leaves) => leaves.MoveTo(leaves.Position + new Vector3(130, -90, 0), Seconds).With(Ease.InOutSine);

    /// <summary>Behind the closed doors lamps burn.</summary>
    static void Flicker(Scenery scene)
    {
        var windows = scene["intro-4-doors#windows"];
        var light = windows.Find<Sprite>()!;
        windows.Value(1, .72, .9, a => light.Alpha = (float)a).With(Ease.InOutSine).Loop(-1, yoyo: true);
    }

    /// <summary>What she promises grows out of the plate of wheat.</summary>
    static void Dream(Scenery scene)
    {
        var dream = scene["intro-5-promise#dream"];
        var (place, size) = (dream.Position, dream.Scale);
        dream.Position = scene.PlaceOf(new(590, 640));
        dream.Scale = default;
        dream.MoveTo(place, 1.1).With(Ease.OutBack, overshoot: .8).After(.7);
        dream.ScaleTo(size, 1.1).With(Ease.OutBack, overshoot: .8).After(.7);
    }

    protected override void Created() => block = Object.Add(new Block { FadesAsOne = true });

    /// <summary>While the next one fades in.</summary>
    public void Hush(double seconds) => Object.Value(1, 0, seconds * Hushing, alpha => sentence.Alpha = (float)alpha);

    protected override Component Build()
    {
        var scene = Part("scenery", scenery).Cover();
        sentence = Text(words()).Sized(58).Coloured(Theme.CreamWhite, Theme.Ink);
        return Layers(scene, sentence.Wide(wordsWidth).At(TranslationUtil.IsRTL() ? 1 - wordsAt : wordsAt, 1, 0, -70)).Fill();
    }

    protected override void Started()
    {
        if (FadesIn > 0) FadeIn();
        move(scenery);
        scenery.Object.ScaleTo(Nearer, Seconds).With(Ease.Linear);
    }

    /// <summary>The sentence comes when the one before has gone: two through each other could not be read.</summary>
    void FadeIn()
    {
        block.Alpha = sentence.Alpha = 0;
        Object.Value(0, 1, FadesIn, fade => block.Alpha = (float)fade);
        Object.Value(0, 1, FadesIn * (1 - Hushing), alpha => sentence.Alpha = (float)alpha).After(FadesIn * Hushing);
    }

    protected override void LateFrame() => scenery.Seat().Offset = new(0, keeps * Math.Max(0, scenery.Seat().Size.Y - this.Seat().Size.Y) / 2);
}
