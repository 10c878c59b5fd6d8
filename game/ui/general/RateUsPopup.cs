using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Asks the player to rate the game with one to five stars. The answer isn't sent anywhere, because there is no store to send it to.
/// </summary>
public sealed class RateUsPopup : BasePopup
{
    public const string Path = "popups/rate-us";
    const int StarCount = 5;
    const float StarSize = 128;
    const double FirstStarAfter = .5, SecondsBetweenStars = .15, AnimationSeconds = .5;

    readonly List<Sprite> stars = [];
    Button submit = null!;

    protected override Component Build()
    {
        stars.Clear();
        submit = Button(LocalizationTerms.Meta.Popup.RateUs.Send, CloseSelf).AtLeast(320).Named("send");
        submit.Usable = false;
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.RateUs.Title, CloseSelf,
            Figure("toranj", 330, "happy"),
            Row(12, Enumerable.Range(0, StarCount).Select(Star)
                .InTurn(star => star.GrowIn(AnimationSeconds).With(Ease.OutBack), FirstStarAfter, SecondsBetweenStars)),
            submit).Wide(1060);
    }

    Component Star(int index)
    {
        var full = Icon("star", StarSize);
        stars.Add(full);
        var place = Layers(Icon("star-empty", StarSize), full).Tap(() => SetRating(index + 1)).Named($"star-{index + 1}");
        Blink(full);
        return place;
    }

    /// <summary>Lets a star blink until the player has chosen a rating. It starts when all stars have appeared.</summary>
    static void Blink(Sprite star)
    {
        double allStarsShownAfter = FirstStarAfter + SecondsBetweenStars * StarCount + AnimationSeconds;
        star.Object.Animate(read: () => star.Alpha, write: alpha => star.Alpha = (float)alpha, 0, AnimationSeconds)
            .With(Ease.Linear).After(allStarsShownAfter).Loop(-1, yoyo: true);
    }

    void SetRating(int rating)
    {
        PlindoAudio.Play(AudioLibrary.STAR);
        for (int i = 0; i < StarCount; i++)
        {
            stars[i].Object.StopMotion();  // the stars have blinked until now
            stars[i].Alpha = i < rating ? 1 : 0;
        }
        submit.Usable = true;
    }
}
