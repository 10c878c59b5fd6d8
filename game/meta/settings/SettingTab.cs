using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The first page of the settings: music, sound, language, account, profile, help and the player's number.</summary>
sealed class SettingTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.Title;

    /// <summary>The badge of the account's button disappears together with the tab's badge.</summary>
    public override bool HasBadge
    {
        get => AppSettingPref.GetSettingTabNewNotifications() || NakamaPrefs.GetIconNotif();
        set
        {
            AppSettingPref.SetSettingTabNewNotifications(value);
            NakamaPrefs.SetIconNotif(value);
        }
    }

    public override Component Build() => Column(Theme.Gap,
        Row(Theme.Gap,
            Switch("music", LocalizationTerms.Meta.Popup.Setting.Music, AppSettingPref.GetMusic, WithSound(AppSettingPref.SetMusic)),
            Switch("sound", LocalizationTerms.Meta.Popup.Setting.Sound, AppSettingPref.GetSFX, WithSound(AppSettingPref.SetSFX))).Fill(),
        Entries(
        [
            Entry("language", LocalizationTerms.Meta.Popup.Setting.Language, Replacer<SelectLanguagePopup>(SelectLanguagePopup.Path)),
            .. Run.Get<MapSockets>().SettingsEntries.GetAll().Select(Entry),
            Entry("cat", LocalizationTerms.Meta.Popup.Setting.Cat, Replacer<CatProfilePopup>(CatProfilePopup.Path)),
        ]),
        Entries(
            Entry(
                TournamentAvaterConfig.Current.OwnPicture, LocalizationTerms.OlderSettings.Profile,
                Replacer<ProfilePopup>(ProfilePopup.Path)).Named("profile"),
            Entry("quality", LocalizationTerms.Meta.Popup.Setting.Quality, Opener<SettingQualityPopup>(SettingQualityPopup.Path)),
            Entry("help", LocalizationTerms.Meta.Popup.Setting.Question, OpenFrequentlyAskedQuestions),
            Entry("info", LocalizationTerms.Meta.Popup.Setting.GameInfo, Opener<GameInfoPopup>(GameInfoPopup.Path))),
        Row(Theme.Gap,
            PlayerId(),
            Text(string.Format(LocalizationTerms.Meta.Popup.Setting.FullScreen, "F11")).Sized(34).OneLine().Grow()).Wide(Width));

    /// <summary>Arranges buttons in a row. They share the width of the page equally.</summary>
    static Component Entries(params Button[] entries) =>
        Row(Theme.Gap, Each(entries, entry => entry.Wide((Width - Theme.Gap * (entries.Length - 1)) / entries.Length)));

    public static Component Switch(string picture, string name, Func<bool> isOn, Action<bool> set)
    {
        var icon = Icon(PictureOf(picture, isOn()), 78);
        return Row(18, icon, Text(name).Sized(42).OneLine(), Space().Grow(), Toggle(isOn(), on =>
        {
            set(on);
            icon.Picture = PictureOf(picture, on);
        }).Named(picture)).Inset().High(122).Grow();
    }

    /// <summary>Adds the sound that follows the click when a dialog opens.</summary>
    static Action<bool> WithSound(Action<bool> set) => isOn =>
    {
        PlindoAudio.Play(AudioLibrary.TRANSITION);
        set(isOn);
    };

    static Picture PictureOf(string name, bool isOn) => Run.Get<Pictures>().Of(isOn ? name : $"{name}-off");

    public static Button Entry(string picture, string name, Action open) =>
        Button(Column(2, Icon(picture, 80), Text(name).Sized(34).OneLine()), open, ButtonLook.Slot).Pad(20, 0).High(168).Named(picture);

    static Button Entry(SettingsEntry entry)
    {
        var button = Entry(entry.Picture, entry.Name, entry.Open);
        return entry.IsNew ? button.Holding(Badge(() => true).At(1, 0, -6, 2)) : button;
    }

    static Action Opener<T>(string path) where T : BasePopup => () => MainContainer.PopupManager.ShowDialog<T>(path);

    /// <summary>Opens a dialog in place of the settings. When it closes, the player is back on the map.</summary>
    static Action Replacer<T>(string path) where T : BasePopup => () =>
    {
        MainContainer.PopupManager.RemoveLastDialog();
        MainContainer.PopupManager.ShowDialog<T>(path);
    };

    /// <summary>Asks whether to sign out, without opening the account's dialog first.</summary>
    public static void LogOut()
    {
        // In the log, these two texts mean that the player is asked whether to sign out.
        Run.Note("Signing Out I'm From Setting Tab");
        Run.Note("Sign Out Part 1");

        var dialog = MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path);
        dialog.SetConfig(
            AccountPopup.SignOutQuestion, () => Run.Watch(AccountPopup.SignOut(), "the account"), whenNo: null, whenClosed: null,
            isYesButtonDangerous: true, YesNoMessageType.Info,
            yesText: LocalizationTerms.Fixed.Answer.Continue,
            noText: LocalizationTerms.Fixed.Answer.Cancel,
            titleTextMessage: LocalizationTerms.Fixed.Account.SignOutShortTitle);
    }

    /// <summary>Opens the help pages on the web. If there are none, a dialog explains the game.</summary>
    static void OpenFrequentlyAskedQuestions()
    {
        if (Addresses.HelpAddress == "")
        {
            MainContainer.PopupManager.ShowDialog<HelpPopup>(HelpPopup.Path);
            return;
        }
        string user = GeneralSettingPref.GetPublicId() + Addresses.HelpUserSuffix;
        OpenAddress($"{Addresses.HelpAddress}faq/{user}/aboutwemble", Addresses.HelpAddress);
    }

    static Component PlayerId()
    {
        const float width = 640;  // leaves room for the text about the full-screen key
        string number = GeneralSettingPref.GetPublicId();
        return CopyLine(LocalizationTerms.Meta.Popup.Setting.Id + number, number, width);
    }
}
