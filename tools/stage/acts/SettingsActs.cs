using Wemble.Meta;

namespace Wemble.Stage;

static class SettingsActs
{
    /// <summary>The news dialog with this week's news from the local server. They arrive while the splash screen is shown.</summary>
    [Act("news")]
    static void News(Run run)
    {
        StoryRehearsal.SkipTheOpening();
        run.Scenes.Open("Splash");
        run.PlayUntil(() => MarketRepository.GetMetaNewsData() != null);
        run.PlayUntil(() => new Hand(run).TryTap("play"));
        run.Play(4);
        MainContainer.PopupManager.RemoveAllDialogs();
        MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);
        run.Play(1);
        new Hand(run).Tap(LocalizationTerms.Meta.Popup.Setting.News.Title);
    }

    /// <summary>The contact dialog, or with <c>--about</c> the one about the makers, with every kind of address filled in.</summary>
    [Act("addresses", Samples = ["", "--about"])]
    static void Addresses(Run run, Options options)
    {
        SampleDialogs.SetSampleAddresses();
        OpenSettings(run);
        string button = options.Has("about") ? LocalizationTerms.Meta.Popup.Setting.AboutUs.Title
            : LocalizationTerms.Meta.Popup.Setting.ContactUs.Title;
        new Hand(run).Tap(button);
    }

    /// <summary>The message that appears in a build with only one language when the player taps the language button.</summary>
    [Act("language-soon")]
    static void LanguageSoon(Run run) => OpenSettings(run).ShowSwitchLanguagePopup();

    static SettingPopup2 OpenSettings(Run run)
    {
        Acts.OpenMap(run);
        var settings = MainContainer.PopupManager.ShowDialog<SettingPopup2>(SettingPopup2.Path);
        run.Play(1);
        return settings;
    }
}
