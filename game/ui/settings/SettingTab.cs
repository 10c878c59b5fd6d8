using Wemble.Foundation;
using Wemble.Host;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Music, sound, language, the cat's name, how the map is drawn, and the player's number.</summary>
sealed class SettingTab : BaseTab
{
    const double CopiedSeconds = 2;

    public override string Title => LocalizationTerms.Meta.Popup.Setting.Title;

    public override bool HasNews
    {
        get => AppSettingPref.GetSettingTabNewNotifications();
        set => AppSettingPref.SetSettingTabNewNotifications(value);
    }

    public override Component Build() => Column(30,
        Row(28,
            Switch("music", LocalizationTerms.Meta.Popup.Setting.Music, AppSettingPref.GetMusic, AppSettingPref.SetMusic),
            Switch("sound", LocalizationTerms.Meta.Popup.Setting.Sound, AppSettingPref.GetSFX, AppSettingPref.SetSFX)).Fill(),
        Row(24,
            Entry(TranslationUtil.IsPersian() ? "language-fa" : "language-en", LocalizationTerms.Meta.Popup.Setting.Language, ChangeLanguage),
            Entry("cat", LocalizationTerms.Meta.Popup.Setting.Cat, Opener<CatProfilePopup>(CatProfilePopup.Path)),
            Entry("quality", LocalizationTerms.Meta.Popup.Setting.Quality, Opener<SettingQualityPopup>(SettingQualityPopup.Path)),
            Entry("help", LocalizationTerms.Meta.Popup.Setting.Question, OpenFrequentlyAskedQuestions)),
        PlayerId());

    static Component Switch(string picture, string name, Func<bool> isOn, Action<bool> set)
    {
        var icon = Icon(PictureOf(picture, isOn()), 78);
        return Row(18, icon, Text(name).Sized(42).OneLine(), Space().Grow(), Toggle(isOn(), on =>
        {
            set(on);
            icon.Picture = PictureOf(picture, on);
        }).Named(picture)).Inset().High(122).Grow();
    }

    static Picture PictureOf(string name, bool isOn) => Run.Get<Pictures>().Of(isOn ? name : $"{name}-off");

    static Button Entry(string picture, string name, Action open) =>
        Button(Column(10, Icon(picture, 84), Text(name).Sized(32).Wide(190).OneLine()), open, ButtonLook.Slot).Pad(10, 0).Size(224, 186).Named(picture);

    static Action Opener<T>(string path) where T : BasePopup => () => MainContainer.PopupManager.ShowDialog<T>(path);

    static void ChangeLanguage()
    {
        MainContainer.PopupManager.RemoveLastDialog();
        MainContainer.PopupManager.ShowDialog<SelectLanguagePopup>(SelectLanguagePopup.Path);
    }

    static string UserId => ABTestRepository.GetAdvertisementId();

    static void OpenFrequentlyAskedQuestions() => OpenAddress($"{Addresses.HelpAddress}faq/{Uri.EscapeDataString(UserId)}/aboutwemble");

    static Component PlayerId()
    {
        var copied = Bright(LocalizationTerms.Meta.Popup.Setting.TextCopied, 34, ButtonLook.Primary.Lip);
        copied.Alpha = 0;
        return Row(16,
            Text(LocalizationTerms.Meta.Popup.Setting.Id + UserId).Sized(34).OneLine(),
            Space().Grow(),
            copied,
            IconButton("icon-copy", () => Copy(copied), size: 74)).Pad(32, 8, 14, 8).Size(968, 96).On(Run.Get<Pictures>().Of("text-field"));
    }

    static void Copy(Label copied)
    {
        if (copied.Alpha > 0) return;
        Run.Get<Device>().Clipboard = UserId;
        copied.Alpha = 1;
        copied.Object.Later(CopiedSeconds, () => copied.Alpha = 0);
    }
}
