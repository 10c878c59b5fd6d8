using System.Numerics;
using Wemble.Ui;
using static Wemble.AdsAnalytics.FilmStage;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.AdsAnalytics;

/// <summary>What the TV set shows: the stage, what is said on it, and the shop's card at the end. Never mirrored.</summary>
/// <param name="clicked">On the card.</param>
sealed class FilmPicture(Film film, Action clicked) : View
{
    const float TailLength = 40, TailTip = 28, WidestBubble = 720, Edge = 30;
    const double PopSeconds = .2, CardSeconds = .3;

    readonly Queue<FilmCue> cues = new(film.Cues.OrderBy(cue => cue.At));
    readonly Dictionary<FilmCue, Component> bubbles = [];
    FilmStage stage = null!, cardStage = null!;
    Component card = null!;

    /// <summary>The way to the right, in the layout's own direction.</summary>
    public static float Rightward(float pixels) => TranslationUtil.IsRTL() ? -pixels : pixels;

    protected override Component Build()
    {
        stage = Part("stage", new FilmStage($"film-set-{film.Name}"));
        foreach (var cue in film.Cues.Where(cue => cue.Do == FilmDeed.Say)) bubbles[cue] = Said(cue);
        card = Card();
        foreach (var later in bubbles.Values.Append(card)) later.Object.Active = false;
        return Layers([stage.Size(Width, Height), .. bubbles.Values, card]).Size(Width, Height);
    }

    /// <summary>The bubble keeps inside the picture; its tail ends at the cue's point.</summary>
    static Component Said(FilmCue cue)
    {
        string words = TranslationUtil.Get(cue.What);
        var label = cue.IsLoud ? Text(words).Sized(84).Coloured(ButtonLook.Danger.Outline).OneLine() : Speech(words).Sized(50);
        float width = Math.Min(WidestBubble, words.Length * label.Size * .54f + 130), reach = (Width - width) / 2 - Edge;
        float point = cue.X - Width / 2, middle = Math.Clamp(point, -reach, reach);
        return Bubble(label).Wide(width).At(.5f, 1, Rightward(middle), cue.Y - TailLength - Height)
            .Holding(Icon("speech-tail-left").At(.5f, 1, Rightward(point - middle + TailTip), 50));
    }

    Component Card() => Layers(
        (cardStage = Part("host", new FilmStage($"film-card-{film.Name}"))).Size(Width, Height),
        Ribbon(TranslationUtil.Get(film.Shop), 980, film.Card.What, 132).At(.5f, .5f, Rightward(180), 155),
        Layers(Speech(TranslationUtil.Get(film.Slogan)).Sized(52).OneLine()).Wide(960).At(.5f, .5f, Rightward(180), 295))
        .Size(Width, Height).Tap(clicked).Named("end card");

    /// <summary>Does all that is due by that second of the film.</summary>
    public void PlayTo(double seconds)
    {
        while (cues.TryPeek(out var cue) && cue.At <= seconds)
        {
            stage.Do(cues.Dequeue());
            if (cue.Do == FilmDeed.Say) Begin(Say(bubbles[cue].Object, cue.For));
            else if (cue.Do == FilmDeed.Card) ShowCard(cue);
        }
    }

    static IEnumerator<Wait> Say(SceneObject bubble, double seconds)
    {
        (bubble.Active, bubble.Scale) = (true, new(.4f, .4f, 1));
        bubble.ScaleTo(1, PopSeconds).With(Ease.OutBack).Unscaled();
        yield return Wait.RealSeconds(seconds);
        bubble.Active = false;
    }

    void ShowCard(FilmCue cue)
    {
        card.Object.Active = true;
        cardStage.Do(cue with { Do = FilmDeed.Actor, What = cue.Who, X = 240, Y = 770 });
        card.Seat().Offset = new(0, Height);
        card.Slide(Vector2.Zero, CardSeconds).Unscaled();
        PlindoAudio.Play(AudioLibrary.PRE_WIN);
    }
}
