using Wemble.Meta;

namespace Wemble.Stage;

static class NewsActs
{
    /// <summary>The news that the game's own server has this week.</summary>
    [Act("news")]
    static void Show(Run run)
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

    /// <summary>Contact, or <c>--about</c>, of a maker who has every address.</summary>
    [Act("addresses", Samples = ["", "--about"])]
    static void Addresses(Run run, Options options)
    {
        SampleDialogs.GiveAddresses();
        OpenSettings(run);
        new Hand(run).Tap(options.Has("about") ? LocalizationTerms.Meta.Popup.Setting.AboutUs.Title : LocalizationTerms.Meta.Popup.Setting.ContactUs.Title);
    }

    /// <summary>What a build with one language says to its language button.</summary>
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
