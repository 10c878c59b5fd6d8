using Wemble.Foundation;
using Wemble.Host;
using Wemble.Meta;
using Wemble.Ui;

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
}
