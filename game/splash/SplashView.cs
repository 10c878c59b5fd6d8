using System.Collections.Immutable;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>Shows the characters and the game's logo. Below them is first the progress bar, then the "Play" button.</summary>
sealed class SplashView : View
{
    const string PersianLogo = "logo-fa", EnglishLogo = "logo-en";
    const float BarWidth = 760, BarHeight = 62, BarMiddle = -71, HiddenButtonOffset = 420, FlowerSize = .6f;
    const double ButtonDelay = .37, ButtonSeconds = 1.14, HideButtonSeconds = .6;

    /// <summary>Each character with the place of its feet (x and y), its height and its animation.</summary>
    static readonly ImmutableArray<Actor> characters =
    [
        new("baker-crisp", 182, 894, 632, "happy"), new("niloo", 1716, 896, 568, "idle", IsMirrored: true),
        new("uncle-pinwheel", 448, 900, 608, "happy", IsMirrored: true), new("miss-mahmonir", 1488, 902, 624, "happy", IsMirrored: true),
        new("nana-golab", 640, 908, 488, "happy"), new("agha-joon", 1094, 914, 552, "idle", IsMirrored: true),
        new("hazelnut", 1300, 916, 448, "happy", IsMirrored: true), new("toranj", 862, 922, 496.8f, "happy"),
        new("cat-walking", 356, 1010, 223.2f, "happy"), new("barbari", 1560, 1016, 235.6f, "happy", IsMirrored: true),
    ];

    DynamicSplashView usualScene = null!, festiveScene = null!;
    LeafFrame leaves = null!;
    Component loadingContainer = null!, downloadContainer = null!, downloadBar = null!;
    DownloadProgress? download;
    Button playButton = null!, signInButton = null!;

    /// <summary>How far the progress bar is, from 0 to 1.</summary>
    public float Progress { get; set; }
    public string Version { get; set; } = "";
    public event Action PlayTapped = () => { };
    public event Action SignInTapped = () => { };

    public bool OffersSignIn { set => signInButton.Object.Active = value; }

    /// <summary>The pictures that must be loaded before the splash can be shown. They are loaded while the window opens.</summary>
    public static IEnumerable<Picture> FirstPictures(Pictures all) =>
        new[] { "splash#rest", "splash#front", PersianLogo, EnglishLogo }.Select(all.Of)
            .Concat(characters.SelectMany(actor => all.InGroup($"people/{actor.Puppet}")));

    /// <summary>The pictures of the progress bar, which appears a moment later.</summary>
    public static IEnumerable<Picture> NextPictures(Pictures all) => new[] { "progress-track", "progress-fill" }.Select(all.Of);

    protected override Component Build()
    {
        loadingContainer = Column(10,
                WaitingWords.Make(LocalizationTerms.Splash.SceneLoading, words => WhiteText(words, 40, ButtonLook.Primary.Outline)),
                Bar(BarWidth, () => Progress, () => Percent(Progress), BarHeight).WithoutGliding())
            .At(.5f, 1, 0, BarMiddle + BarHeight / 2);
        downloadBar = Bar(BarWidth, () => (download?.Percent ?? 0) / 100f, () => Percent((download?.Percent ?? 0) / 100.0), BarHeight);
        downloadContainer = Column(10, WhiteText("", 40, ButtonLook.Primary.Outline).Shows(DownloadLine, line => line), downloadBar)
            .At(.5f, 1, 0, BarMiddle + BarHeight / 2);
        downloadContainer.Object.Active = false;
        playButton = Button(Text(LocalizationTerms.General.Utils.Play).Sized(84), PlayTapped).Size(430, 150)
            .At(.5f, 1, 0, -36).Named("play");
        signInButton = Button(Row(12, Icon("account-none", 60), Text(LocalizationTerms.Meta.Popup.Setting.ConnectGoogle)), SignInTapped,
            ButtonLook.Secondary)
            .High(92).At(1, 0, -Theme.Margin, Theme.Margin).Named("sign in");
        signInButton.Object.Active = playButton.Object.Active = loadingContainer.Object.Active = false;
        leaves = Part("leaves", new LeafFrame(startsOutside: true, FlowerSize));
        festiveScene = Part("festive", new DynamicSplashView());
        festiveScene.Object.Active = false;
        return Layers(
            festiveScene.Fill(),
            usualScene = Part("usual", new DynamicSplashView([.. characters])).Fill(),
            leaves.Fill(),
            Icon(TranslationUtil.IsPersian() ? PersianLogo : EnglishLogo).At(.5f, 0, 0, 20),
            WhiteText("", Theme.Small, ButtonLook.Primary.Outline).Shows(() => Version, v => v).At(0, 1, Theme.Margin, -16),
            loadingContainer, downloadContainer, playButton, signInButton, HiddenSettingsButton()).Fill();
    }

    /// <summary>Makes a button for the settings. It is hidden, because it does nothing yet.</summary>
    static Button HiddenSettingsButton()
    {
        var button = IconButton("icon-settings", () => { }).At(0, 0, Theme.Margin, Theme.Margin).Named("settingButton");
        button.Object.Active = false;
        return button;
    }

    /// <summary>
    /// Rounds down, so that 100 % appears only when everything is loaded. The small addition keeps .29 from becoming 28 %.
    /// </summary>
    static string Percent(double share) => Kit.Percent((int)(share * 100 + 1e-4));

    protected override void Frame()
    {
        downloadBar.Object.Active = download is { HasBegun: true };

        // The Enter key taps "Play".
        if (Run.Get<Keys>().WentDown(EditKey.Enter)) new Hand(Run).TryTap(playButton.Object.Find<TapArea>()!);
    }

    /// <summary>The mark U+200E keeps the numbers in their order in a Persian line.</summary>
    string DownloadLine() =>
        LocalizationTerms.Downloads.Title + (download is { HasBegun: true }
        ? $"   {download.PackText}   \u200E{PersianUtil.ToLocalizeNumbers(download.VolumeText)}" : "");

    /// <summary>Shows the progress of a download in the place of the progress bar.</summary>
    /// <param name="progress">Null: hide it.</param>
    public void ShowDownload(DownloadProgress? progress)
    {
        download = progress;
        downloadContainer.Object.Active = progress != null;
    }

    public void ShowBar(bool isShown) => loadingContainer.Object.Active = isShown;

    /// <summary>Moves the usual background away, so that the one for a holiday appears behind the characters.</summary>
    public Tween ShowFestiveScene(string scene)
    {
        festiveScene.Scene = scene;
        festiveScene.Object.Active = true;
        return usualScene.SlideAway();
    }

    public void ShowPlayButton()
    {
        ShowBar(false);
        leaves.SlideIn();
        playButton.Object.Active = true;
        playButton.Layout().Offset = new(0, HiddenButtonOffset);
        playButton.Slide(default, ButtonSeconds).With(Ease.OutBack).After(ButtonDelay);
    }

    public Tween HidePlayButton()
    {
        playButton.Usable = false;
        signInButton.Usable = false;
        return playButton.Slide(new(0, HiddenButtonOffset), HideButtonSeconds).With(Ease.InBack, overshoot: 2);
    }

    public void SlideLeavesOut() => leaves.SlideOut();
}
