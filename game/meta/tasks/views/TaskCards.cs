using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The rows of the list that are no tasks.</summary>
public static class TaskCards
{
    static Run Run => Run.Current;

    /// <summary>In the look of the tasks, also for the features' own rows.</summary>
    public static Component Card(string picture, string words, Component button) =>
        Layers(TaskManagerItem.Sheet(TaskParts.Framed(picture), TaskParts.Title(words, 44), Layers(button)).Down(0))
            .Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);

    public static Button CardButton(Component face, Action tapped) => Button(face, tapped, ButtonLook.Secondary).Pad(24, 0).Size(380, 112);

    /// <summary>The start fetches the days that are missing.</summary>
    internal static Component Download() => Card("icon-download", LocalizationTerms.Tasks.DayMissing,
        CardButton(Text(LocalizationTerms.Tasks.Download).Sized(50), () => Run.Scenes.Open("Splash")).Named("download"));

    /// <summary>Below the tasks.</summary>
    internal static IEnumerable<Component> Offers(Busy locker) => [.. Film(locker) is { } film ? [film] : Array.Empty<Component>(), .. Run.Get<MapSockets>().TaskCards.Ask()];

    static Component? Film(Busy locker)
    {
        AdHandler.RequestToCache(VideoAdType.Task);
        var film = new TaskAdvController();
        if (!MetaTutorialController.NewTaskIsShowen || !film.CanShowAd()) return null;
        film.ReportReady();
        return Card("video", LocalizationTerms.Meta.Popup.TaskManager.WatchAdvertiseGetCoin,
            CardButton(Row(10, Icon("coin", 62), Text(Digits(film.GetRewardCoin())).Sized(54)), () =>
            {
                if (!locker.Any) film.Watch(() => ShowRewardWindow(film));
            }).Named("watch"));
    }

    static void ShowRewardWindow(TaskAdvController film)
    {
        var popups = MainContainer.PopupManager;
        var debt = MainContainer.OwedRewards.Owe(TaskReports.Film, new RewardItem(RewardType.Coin, film.GetRewardCoin()));
        TaskReports.FilmWatched(film.GetRewardCoin(), film.WatchedCountForToday());
        if (popups.Top is TaskListPopup) popups.RemoveLastDialog();
        GiftUnpackerPopup.Show(debt);
    }
}
