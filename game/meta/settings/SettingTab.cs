using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Music, sound, language, gift codes, the cat's name, how the map is drawn, and the player's number.</summary>
sealed class SettingTab : BaseTab
{
    public override string Title => LocalizationTerms.Meta.Popup.Setting.Title;

    /// <summary>The account's button wears its mark as long as the tab does.</summary>
    public override bool HasNews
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
            Switch("music", LocalizationTerms.Meta.Popup.Setting.Music, AppSettingPref.GetMusic, AppSettingPref.SetMusic),
            Switch("sound", LocalizationTerms.Meta.Popup.Setting.Sound, AppSettingPref.GetSFX, AppSettingPref.SetSFX)).Fill(),
        Entries(
        [
            Entry("language", LocalizationTerms.Meta.Popup.Setting.Language, Opener<SelectLanguagePopup>(SelectLanguagePopup.Path)),
            .. Run.Get<MapSockets>().SettingsEntries.Ask().Select(Entry),
            HasCatCome ? Entry("cat", LocalizationTerms.Meta.Popup.Setting.Cat, Opener<CatProfilePopup>(CatProfilePopup.Path)) : null,
        ]),
        Entries(
            Entry(TournamentAvaterConfig.Current.OwnPicture, LocalizationTerms.OlderSettings.Profile, Opener<ProfilePopup>(ProfilePopup.Path)).Named("profile"),
            Entry("quality", LocalizationTerms.Meta.Popup.Setting.Quality, Opener<SettingQualityPopup>(SettingQualityPopup.Path)),
            Entry("help", LocalizationTerms.Meta.Popup.Setting.Question, OpenFrequentlyAskedQuestions),
            Entry("info", LocalizationTerms.Meta.Popup.Setting.GameInfo, Opener<GameInfoPopup>(GameInfoPopup.Path))),
        Row(Theme.Gap, PlayerId(), Text(string.Format(LocalizationTerms.Meta.Popup.Setting.FullScreen, "F11")).Sized(34).OneLine().Grow()).Wide(Width));

    /// <summary>The story brings it on the first day, and asks for its name.</summary>
    static bool HasCatCome => CatProfilePrefs.IsNamed || Run.Get<MetaDataRepository>().GetCurrentDay() > 1;

    /// <summary>They share the width of the page.</summary>
    static Component Entries(params Button?[] entries)
    {
        int count = entries.Count(entry => entry != null);
        return Row(Theme.Gap, Each(entries, entry => entry?.Wide((Width - Theme.Gap * (count - 1)) / count)));
    }

    public static Component Switch(string picture, string name, Func<bool> isOn, Action<bool> set)
    {
        var icon = Icon(PictureOf(picture, isOn()), 78);
        return Row(18, icon, Text(name).Sized(42).OneLine(), Space().Grow(), Toggle(isOn(), on =>
        {
            set(on);
            icon.Picture = PictureOf(picture, on);
        }).Named(picture)).Inset().High(122).Grow();
    }

    static Picture PictureOf(string name, bool isOn) => Run.Get<Pictures>().Of(isOn ? name : $"{name}-off");

    public static Button Entry(string picture, string name, Action open) =>
        Button(Column(2, Icon(picture, 80), Text(name).Sized(34).OneLine()), open, ButtonLook.Slot).Pad(20, 0).High(168).Named(picture);

    static Button Entry(SettingsEntry entry)
    {
        var button = Entry(entry.Picture, entry.Name, entry.Open);
        return entry.IsNew ? button.Holding(Badge(() => 1).At(1, 0, -6, 2)) : button;
    }

    static Action Opener<T>(string path) where T : BasePopup => () => MainContainer.PopupManager.ShowDialog<T>(path);

    /// <summary>The short way out of the account, without its dialog.</summary>
    public static void LogOut()
    {
        Run.Note("Signing Out I'm From Setting Tab");
        Run.Note("Sign Out Part 1");
        MainContainer.PopupManager.ShowDialog<YesNoPopup>(YesNoPopup.Path).SetConfig(
            AccountPopup.SignOutQuestion, () => Run.Watch(AccountPopup.SignOut(), "the account"), null, null, true, YesNoMessageType.Info,
            LocalizationTerms.Fixed.Answer.Continue, LocalizationTerms.Fixed.Answer.Cancel, LocalizationTerms.Fixed.Account.SignOutShortTitle);
    }

    static void OpenFrequentlyAskedQuestions() =>
        MainContainer.PopupManager.ShowDialog<HelpPopup>(HelpPopup.Path).ReadMore = Addresses.HelpAddress == "" ? null : () =>
            OpenAddress($"{Addresses.HelpAddress}faq/{GeneralSettingPref.GetShownNumber()}{Addresses.HelpUserSuffix}/aboutwemble", Addresses.HelpAddress);

    static Component PlayerId()
    {
        const float width = 640;  // leaves room for the full screen's key
        string number = GeneralSettingPref.GetShownNumber();
        return CopyLine(LocalizationTerms.Meta.Popup.Setting.Id + number, number, width);
    }
}
