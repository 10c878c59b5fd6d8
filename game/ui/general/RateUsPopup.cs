using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>How does the player like the garden? The answer stays here: there is no store to send it to.</summary>
public sealed class RateUsPopup : BasePopup
{
    public const string Path = "popups/rate-us";
    const int Stars = 5;
    const float StarSize = 128;
    const double FirstAfter = .5, Apart = .15, Seconds = .5;

    readonly List<Sprite> stars = [];
    Button submit = null!;

    protected override Component Build()
    {
        stars.Clear();
        submit = Button(LocalizationTerms.Meta.Popup.RateUs.Send, CloseSelf).AtLeast(320).Named("send");
        submit.Usable = false;
        return Panel(Look.Normal, LocalizationTerms.Meta.Popup.RateUs.Title, CloseSelf,
            Figure("toranj", 330, "happy"),
            Row(12, Enumerable.Range(0, Stars).Select(Star).InTurn(star => star.GrowIn(Seconds).With(Ease.OutBack), FirstAfter, Apart)),
            submit).Wide(1060);
    }

    Component Star(int index)
    {
        var full = Icon("star", StarSize);
        stars.Add(full);
        var place = Layers(Icon("star-empty", StarSize), full).Tap(() => Choose(index)).Named($"star-{index + 1}");
        Invite(full);
        return place;
    }

    /// <summary>Once all have sprung up, they blink until the player has chosen.</summary>
    static void Invite(Sprite star) => star.Object.Value(() => star.Alpha, a => star.Alpha = (float)a, 0, Seconds)
        .With(Ease.Linear).After(FirstAfter + Apart * Stars + Seconds).Loop(-1, yoyo: true);

    void Choose(int index)
    {
        PlindoAudio.Play(AudioLibrary.STAR);
        for (int i = 0; i < Stars; i++)
        {
            stars[i].Object.StopMotion();
            stars[i].Alpha = i <= index ? 1 : 0;
        }
        submit.Usable = true;
    }
}
