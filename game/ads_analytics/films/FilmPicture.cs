using System.Numerics;
using Wemble.Ui;
using static Wemble.AdsAnalytics.FilmStage;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.AdsAnalytics;

/// <summary>
/// The picture of a film: the stage, the speech bubbles, and the card with the shop's name at the end. It looks the same in languages that
/// are read from right to left.
/// </summary>
/// <param name="clicked">Called when the player taps the card.</param>
sealed class FilmPicture(Film film, Action clicked) : View
{
    const float TailLength = 40, MaxBubbleWidth = 720;

    /// <summary>How far the tip of the tail is to the left of the middle of the tail's picture.</summary>
    const float TailTip = 28;

    /// <summary>The least space between a speech bubble and the edge of the film's picture.</summary>
    const float Edge = 30;

    const double PopSeconds = .2, CardSeconds = .3;

    /// <summary>The cues that haven't been played yet.</summary>
    readonly Queue<FilmCue> cues = new(film.Cues.OrderBy(cue => cue.At));
    readonly Dictionary<FilmCue, Component> bubbles = [];
    FilmStage stage = null!, cardStage = null!;
    Component card = null!;

    /// <summary>
    /// Converts a distance to the right into an offset for the layout. In languages that are read from right to left, the layout mirrors
    /// all offsets, so they are negated here.
    /// </summary>
    public static float Rightward(float pixels) => TranslationUtil.IsRTL() ? -pixels : pixels;

    protected override Component Build()
    {
        stage = Part("stage", new FilmStage($"film-set-{film.Name}"));
        foreach (var cue in film.Cues.Where(cue => cue.Do == FilmDeed.Say)) bubbles[cue] = SpeechBubble(cue);
        card = Card();
        foreach (var hidden in bubbles.Values.Append(card)) hidden.Object.Active = false;  // until their cues are played
        return Layers([stage.Size(Width, Height), .. bubbles.Values, card]).Size(Width, Height);
    }

    /// <summary>
    /// The tail of the bubble points at the cue's position. The bubble itself is moved sideways if it would leave the picture.
    /// </summary>
    static Component SpeechBubble(FilmCue cue)
    {
        string words = TranslationUtil.Get(cue.What);
        var label = cue.IsLoud ? Text(words).Sized(84).Coloured(ButtonLook.Danger.Outline).OneLine() : Speech(words).Sized(50);

        // The width is estimated from the number of letters.
        float width = Math.Min(MaxBubbleWidth, words.Length * label.Size * .54f + 130);

        // Horizontal positions are measured from the middle of the picture.
        float maxOffset = (Width - width) / 2 - Edge;
        float tailX = cue.X - Width / 2;
        float bubbleX = Math.Clamp(tailX, -maxOffset, maxOffset);

        // The vertical position is measured from the lower edge of the picture.
        float bubbleBottom = cue.Y - TailLength - Height;

        return Bubble(label).Wide(width).At(.5f, 1, Rightward(bubbleX), bubbleBottom)
            .Holding(Icon("speech-tail-left").At(.5f, 1, Rightward(tailX - bubbleX + TailTip), 50));
    }

    Component Card() => Layers(
        (cardStage = Part("host", new FilmStage($"film-card-{film.Name}"))).Size(Width, Height),
        Ribbon(TranslationUtil.Get(film.Shop), 980, film.Card.What, 132).At(.5f, .5f, Rightward(180), 155),
        Layers(Speech(TranslationUtil.Get(film.Slogan)).Sized(52).OneLine()).Wide(960).At(.5f, .5f, Rightward(180), 295))
        .Size(Width, Height).Tap(clicked).Named("end card");

    /// <summary>Plays all cues up to this time of the film that weren't played yet.</summary>
    public void PlayTo(double seconds)
    {
        while (cues.TryPeek(out var cue) && cue.At <= seconds)
        {
            cues.Dequeue();
            stage.Play(cue);
            if (cue.Do == FilmDeed.Say) Begin(ShowBubble(bubbles[cue].Object, seconds: cue.For));
            else if (cue.Do == FilmDeed.Card) ShowCard(cue);
        }
    }

    static IEnumerator<Wait> ShowBubble(SceneObject bubble, double seconds)
    {
        bubble.Active = true;
        bubble.Scale = new(.4f, .4f, 1);
        bubble.ScaleTo(1, PopSeconds).With(Ease.OutBack).Unscaled();
        yield return Wait.RealSeconds(seconds);
        bubble.Active = false;
    }

    /// <summary>Shows the card at the end of the film, with a character on it.</summary>
    void ShowCard(FilmCue cue)
    {
        card.Object.Active = true;
        string puppetName = cue.Who;  // the character's puppet has the same name as the character
        cardStage.Play(cue with { Do = FilmDeed.Actor, What = puppetName, X = 240, Y = 770 });

        // The card slides up from below the picture.
        card.Layout().Offset = new(0, Height);
        card.Slide(Vector2.Zero, CardSeconds).Unscaled();  // the game's own clock stands still during a film
        PlindoAudio.Play(AudioLibrary.PRE_WIN);
    }
}
