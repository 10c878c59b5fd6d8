using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.AdsAnalytics;

/// <summary>The window as Nana's TV set. While its film runs, the game beneath stands still, is silent and takes no input.</summary>
/// <param name="gone">The set has left the screen.</param>
sealed class FilmScreen(Film film, bool isRewarded, Action clicked, Action<bool> ended, Action gone) : View
{
    const double ComeSeconds = .3, OpenSeconds = .2, CloseSeconds = .3, GoSeconds = .16, InterstitialCrossAfter = 3;
    const float Line = .012f, Small = .8f;

    static readonly SKColor veil = new(0xE02A1238), darkGlass = new(0xFF1B0E26);

    FilmPicture picture = null!;
    Component cross = null!, dial = null!, check = null!, glare = null!;
    Block whole = null!;
    double seconds, scaleBefore;

    public bool IsOver { get; private set; }

    protected override void Created()
    {
        whole = Object.Add(new Block { Alpha = 0, FadesAsOne = true });
        Object.AddBehind(new Shade { Colour = veil });
        (scaleBefore, Clock.Scale) = (Clock.Scale, 0);
        Run.Get<Music>().IsHushed = true;
        Run.Get<Keys>().ReleaseAll();
        Run.Get<Keys>().Captor = Pressed;
    }

    protected override Component Build()
    {
        picture = Part("picture", new FilmPicture(film, clicked));
        glare = Space(FilmStage.Width, FilmStage.Height).On(Theme.White);
        var tube = Layers(Layers(picture.Fill(), glare).Size(FilmStage.Width, FilmStage.Height).Named("tube")).Size(FilmStage.Width, FilmStage.Height).On(darkGlass);
        tube.Object.Add(new Block { ClipArea = SKRect.Create(-FilmStage.Width / 2, -FilmStage.Height / 2, FilmStage.Width, FilmStage.Height) });
        cross = CloseButton(Leave).Named("close film");
        dial = WhiteText("", 72, Look.Normal.Outline).Shows(() => (int)Math.Ceiling(film.Length - seconds), Digits);
        check = Icon("icon-check", 72);
        (cross.Object.Active, check.Object.Active) = (isRewarded, false);
        var standIn = Layers(Speech(LocalizationTerms.Film.StandIn).Sized(30).OneLine()).Pad(36, 0, 36, 4).High(56).On("capsule");
        return Layers(Put(tube, 832, 539), Icon("film-frame"), Put(cross, 1719, 222), Put(dial, 1719, 398), Put(check, 1719, 398), Put(standIn, 832, 994))
            .Size(Theme.ScreenWidth, Theme.ScreenHeight);
    }

    static Component Put(Component part, float x, float y) => part.At(.5f, .5f, FilmPicture.Rightward(x - Theme.ScreenWidth / 2), y - Theme.ScreenHeight / 2);

    protected override void Started() => Begin(Show());

    IEnumerator<Wait> Show()
    {
        // A simulated game draws only when it is asked to.
        var pictures = Run.Setup.RealTime ? Run.Get<Pictures>().Preload(PicturesOfTheFilm()) : Task.CompletedTask;
        OpenTube(0);
        Inside.Scale = new(Small, Small, 1);
        Inside.ScaleTo(1, ComeSeconds).With(Ease.OutBack).Unscaled();
        yield return Wait.For(Change(0, 1, ComeSeconds / 2, fade => whole.Alpha = fade));
        yield return Wait.For(pictures);
        var opening = Change(0, 1, OpenSeconds, OpenTube);
        for (; !IsOver && seconds < film.Length; seconds = Math.Min(film.Length, seconds + Clock.RealDelta))
        {
            picture.PlayTo(seconds);
            cross.Object.Active |= seconds >= InterstitialCrossAfter;
            yield return Wait.Frame;
        }
        opening.Kill(complete: true);
        if (BreakOff()) End(isWatched: true);
        yield return Wait.For(Change(1, 0, CloseSeconds, OpenTube));
        Inside.ScaleTo(Small, GoSeconds).With(Ease.InQuad).Unscaled();
        yield return Wait.For(Change(1, 0, GoSeconds, fade => whole.Alpha = fade));
        Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: true);
        gone();
    }

    IEnumerable<Picture> PicturesOfTheFilm()
    {
        var pictures = Run.Get<Pictures>();
        var props = film.Cues.Where(cue => cue.Do == FilmDeed.Prop).Select(cue => cue.What).Concat(["film-frame", $"film-set-{film.Name}", $"film-card-{film.Name}"]);
        return props.Select(pictures.Of).Concat(film.Cues.Where(cue => cue.Do == FilmDeed.Actor).SelectMany(cue => pictures.InGroup($"people/{cue.What}")));
    }

    Tween Change(float from, float to, double time, Action<float> step) => Object.Value(from, to, time, value => step((float)value)).Unscaled();

    /// <summary>From a bright line to the whole picture.</summary>
    void OpenTube(float share)
    {
        picture.Object.Parent!.Scale = new(1, float.Lerp(Line, 1, share), 1);
        glare.Object.FindBelow<Drawable>()!.Alpha = 1 - share;
    }

    void Pressed(EditKey key)
    {
        if (key == EditKey.Back && (isRewarded || seconds >= InterstitialCrossAfter)) Leave();
    }

    void Leave()
    {
        if (BreakOff()) End(isWatched: false);
    }

    /// <summary>The game goes on, and nobody is told.</summary>
    /// <returns>False when it was over already.</returns>
    public bool BreakOff()
    {
        if (IsOver) return false;
        IsOver = true;
        Clock.Scale = scaleBefore;
        Run.Get<Music>().IsHushed = false;
        Run.Get<Keys>().Captor = null;
        return true;
    }

    /// <summary>Told before the set has left, so that the reward is safe from the last second on. Whatever comes of it, the set leaves.</summary>
    void End(bool isWatched)
    {
        (dial.Object.Active, check.Object.Active) = (!isWatched, isWatched);
        try { ended(isWatched); }
        catch (Exception e) { Run.Report(e, "the end of a film"); }
    }
}
