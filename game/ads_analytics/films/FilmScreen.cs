using SkiaSharp;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.AdsAnalytics;

/// <summary>
/// Shows a film on a TV set that fills the window. While the film runs, the game below it is paused and silent, and gets no input.
/// </summary>
/// <param name="clicked">Called when the player taps the card at the end of the film.</param>
/// <param name="ended">Called with true if the film was watched to its end, and with false if the player has closed it.</param>
/// <param name="gone">Called when the TV set has disappeared from the screen.</param>
sealed class FilmScreen(Film film, bool isRewarded, Action clicked, Action<bool> ended, Action gone) : View
{
    const double AppearSeconds = .3, TurnOnSeconds = .2, TurnOffSeconds = .3, DisappearSeconds = .16;

    /// <summary>When an interstitial can be closed. A rewarded video can be closed at any time.</summary>
    const double InterstitialCloseAfterSeconds = 3;

    /// <summary>The height of the bright line that the picture is while the TV turns on or off, as a share of the whole height.</summary>
    const float LineHeight = .012f;

    /// <summary>The size of the TV set when it appears and disappears.</summary>
    const float SmallScale = .8f;

    static readonly SKColor backgroundColour = new(0xE02A1238), darkScreenColour = new(0xFF1B0E26);

    FilmPicture picture = null!;
    Component closeButton = null!, countdown = null!, check = null!, glare = null!;

    /// <summary>Fades the whole view.</summary>
    Block fadeBlock = null!;

    /// <summary>The current time of the film.</summary>
    double seconds;

    /// <summary>The speed of the game's clock before the film has paused it.</summary>
    double clockScaleBefore;

    public bool IsOver { get; private set; }
    bool CanClose => isRewarded || seconds >= InterstitialCloseAfterSeconds;

    protected override void Created()
    {
        fadeBlock = Object.Add(new Block { Alpha = 0, FadesAsOne = true });
        Object.AddBehind(new Shade { Colour = backgroundColour });

        // The game is paused and silent during the film, and the film gets all keys.
        clockScaleBefore = Clock.Scale;
        Clock.Scale = 0;
        Run.Get<Music>().IsHushed = true;
        Run.Get<Keys>().ReleaseAll();
        Run.Get<Keys>().ExclusiveListener = OnKeyPressed;
    }

    protected override Component Build()
    {
        picture = Part("picture", new FilmPicture(film, clicked));
        glare = Space(FilmStage.Width, FilmStage.Height).On(Theme.White);
        var tube = Layers(Layers(picture.Fill(), glare).Size(FilmStage.Width, FilmStage.Height).Named("tube"))
            .Size(FilmStage.Width, FilmStage.Height).On(darkScreenColour);
        tube.Object.Add(new Block { ClipArea = SKRect.Create(-FilmStage.Width / 2, -FilmStage.Height / 2, FilmStage.Width,
            FilmStage.Height) });
        closeButton = CloseButton(OnCloseTapped).Named("close film");
        countdown = WhiteText("", 72, Look.Normal.Outline).Shows(() => (int)Math.Ceiling(film.Length - seconds), Digits);
        check = Icon("icon-check", 72);
        closeButton.Object.Active = isRewarded;
        check.Object.Active = false;
        var standInNotice = Layers(Speech(LocalizationTerms.Film.StandIn).Sized(30).OneLine()).Pad(36, 0, 36, 4).High(56).On("capsule");
        return Layers(
            PlaceAt(tube, 832, 539), Icon("film-frame"), PlaceAt(closeButton, 1719, 222), PlaceAt(countdown, 1719, 398),
            PlaceAt(check, 1719, 398),
            PlaceAt(standInNotice, 832, 994))
            .Size(Theme.ScreenWidth, Theme.ScreenHeight);
    }

    /// <summary>
    /// Places a part by its position in pixels from the top left corner of the screen. It isn't mirrored in any language.
    /// </summary>
    static Component PlaceAt(Component part, float x, float y) =>
        part.At(.5f, .5f, FilmPicture.Rightward(x - Theme.ScreenWidth / 2), y - Theme.ScreenHeight / 2);

    protected override void Started() => Begin(PlayAndDisappear());

    IEnumerator<Wait> PlayAndDisappear()
    {
        var loadingPictures = LoadPictures();

        // The TV set appears while it is still turned off.
        SetPictureHeight(0);
        Inside.Scale = new(SmallScale, SmallScale, 1);
        Inside.ScaleTo(1, AppearSeconds).With(Ease.OutBack).Unscaled();
        yield return Wait.For(Animate(0, 1, AppearSeconds / 2, alpha => fadeBlock.Alpha = alpha));
        yield return Wait.For(loadingPictures);

        // The TV turns on, and the film runs until its end or until the player closes it.
        var turningOn = Animate(0, 1, TurnOnSeconds, SetPictureHeight);
        while (!IsOver && seconds < film.Length)
        {
            picture.PlayTo(seconds);
            closeButton.Object.Active = CanClose;
            yield return Wait.Frame;
            seconds = Math.Min(film.Length, seconds + Clock.RealDelta);
        }
        turningOn.Kill(complete: true);  // the player may close the film while the TV still turns on
        EndUnlessOver(isWatched: true);  // the player may have closed the film before its end

        // The TV turns off and disappears.
        yield return Wait.For(Animate(1, 0, TurnOffSeconds, SetPictureHeight));
        Inside.ScaleTo(SmallScale, DisappearSeconds).With(Ease.InQuad).Unscaled();
        yield return Wait.For(Animate(1, 0, DisappearSeconds, alpha => fadeBlock.Alpha = alpha));
        Run.Get<Pictures>().ReleaseUnseenPages(thoroughly: true);  // the film's pictures aren't needed any more
        gone();
    }

    /// <summary>Loads the pictures before they are needed. Simulated games rarely draw, so they load a picture when it is drawn.</summary>
    Task LoadPictures() => Run.Setup.RealTime ? Run.Get<Pictures>().Preload(PicturesOfTheFilm()) : Task.CompletedTask;

    IEnumerable<Picture> PicturesOfTheFilm()
    {
        var pictures = Run.Get<Pictures>();
        var propNames = film.Cues.Where(cue => cue.Do == FilmDeed.Prop).Select(cue => cue.What);
        string[] otherNames = ["film-frame", $"film-set-{film.Name}", $"film-card-{film.Name}"];
        var actorPictures = film.Cues.Where(cue => cue.Do == FilmDeed.Actor).SelectMany(cue => pictures.InGroup($"people/{cue.What}"));
        return propNames.Concat(otherNames).Select(pictures.Of).Concat(actorPictures);
    }

    /// <summary>Changes a value over time. It also runs while the game is paused.</summary>
    Tween Animate(float from, float to, double duration, Action<float> setValue) =>
        Object.Animate(from, to, duration, value => setValue((float)value)).Unscaled();

    /// <summary>Shows the picture like an old TV that turns on: 0 is a bright line, 1 is the whole picture.</summary>
    void SetPictureHeight(float share)
    {
        picture.Object.Parent!.Scale = new(1, float.Lerp(LineHeight, 1, share), 1);  // the parent also holds the glare
        glare.Object.FindBelow<Drawable>()!.Alpha = 1 - share;
    }

    void OnKeyPressed(EditKey key)
    {
        if (key == EditKey.Back && CanClose) OnCloseTapped();
    }

    void OnCloseTapped() => EndUnlessOver(isWatched: false);

    void EndUnlessOver(bool isWatched)
    {
        if (TryToEnd()) ReportEnd(isWatched);
    }

    /// <summary>Ends the film and continues the game, without a call of <c>ended</c>.</summary>
    /// <returns>False if the film was already over.</returns>
    public bool TryToEnd()
    {
        if (IsOver) return false;
        IsOver = true;
        Clock.Scale = clockScaleBefore;
        Run.Get<Music>().IsHushed = false;
        Run.Get<Keys>().ExclusiveListener = null;
        return true;
    }

    /// <summary>
    /// Called before the TV set disappears, so that the player has the reward even if the game is closed during that animation. If the
    /// callback throws, the TV set still disappears.
    /// </summary>
    void ReportEnd(bool isWatched)
    {
        if (isWatched)  // a film can be closed even before its parts are built
        {
            countdown.Object.Active = false;
            check.Object.Active = true;
        }
        try { ended(isWatched); }
        catch (Exception e) { Run.Report(e, "the end of a film"); }
    }
}
