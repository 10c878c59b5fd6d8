using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Makes the rows of the task list that aren't tasks: a download, a rewarded video, and the rows of features.</summary>
public static class TaskCards
{
    static Run Run => Run.Current;

    /// <summary>Makes a row that looks like a task. Features use it for their own rows.</summary>
    public static Component Card(string picture, string text, Component button) =>
        Layers(TaskManagerItem.Sheet(
            TaskManagerItem.Describe(TaskParts.Framed(picture), TaskParts.Title(text, 44)), Layers(button)).AtTop())
            .Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);

    public static Button CardButton(Component face, Action tapped) => Button(face, tapped, ButtonLook.Secondary).Pad(24, 0).Size(380, 112);

    /// <summary>Shown if the current day isn't on the device. The button opens the splash screen, which downloads missing days.</summary>
    internal static Component Download() => Card("icon-download", LocalizationTerms.Tasks.DayMissing,
        CardButton(Text(LocalizationTerms.Tasks.Download).Sized(50), () => Run.Scenes.Open("Splash")).Named("download"));

    /// <summary>Returns the rows that stand below the tasks.</summary>
    /// <param name="locker">While somebody holds it, the video can't be started.</param>
    internal static IEnumerable<Component> Offers(Busy locker)
    {
        List<Component> cards = [];
        var videoCard = VideoCard(locker);
        if (videoCard != null) cards.Add(videoCard);
        cards.AddRange(Run.Get<MapSockets>().TaskCards.GetAll());
        return cards;
    }

    /// <returns>A row that offers coins for watching a video, or null if no video is available.</returns>
    static Component? VideoCard(Busy locker)
    {
        AdHandler.RequestToCache(VideoAdType.Task);
        var video = new TaskAdvController();
        bool hasSeenTaskLesson = MetaTutorialController.NewTaskIsShowen;
        if (!hasSeenTaskLesson || !video.CanShowAd()) return null;
        video.ReportReady();

        var coins = Row(10, Icon("coin", 62), Text(Digits(video.GetRewardCoin())).Sized(54));
        var watchButton = CardButton(coins, WatchVideo).Named("watch");
        return Card("video", LocalizationTerms.Meta.Popup.TaskManager.WatchAdvertiseGetCoin, watchButton);

        void WatchVideo()
        {
            if (!locker.Any) video.Watch(() => ShowRewardWindow(video));
        }
    }

    static void ShowRewardWindow(TaskAdvController video)
    {
        var popups = MainContainer.PopupManager;
        var debt = MainContainer.OwedRewards.Owe(TaskReports.RewardedVideo, new RewardItem(RewardType.Coin, video.GetRewardCoin()));
        TaskReports.VideoWatched(video.GetRewardCoin(), video.WatchedCountForToday());
        if (popups.Top is TaskListPopup) popups.RemoveLastDialog();
        GiftUnpackerPopup.Show(debt);
    }
}
