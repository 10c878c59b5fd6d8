using Wemble.AdsAnalytics;
using Wemble.Inventory;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Makes the rows of the task list that aren't tasks: a download, a rewarded video, and the rows of features.</summary>
static class TaskListExtras
{
    static Run Run => Run.Current;

    /// <summary>Shown if the current day isn't on the device. The button opens the splash screen, which downloads missing days.</summary>
    public static Component DownloadRow() => MakeRow("icon-download", LocalizationTerms.Tasks.DayMissing,
        RowButton(Text(LocalizationTerms.Tasks.Download).Sized(50), () => Run.Scenes.Open("Splash")).Named("download"));

    /// <summary>Returns the rows that stand below the tasks: a rewarded video, and the rows of features.</summary>
    /// <param name="locker">While somebody holds it, the video can't be started.</param>
    public static IEnumerable<Component> OfferRows(Busy locker)
    {
        List<Component> rows = [];
        var videoRow = VideoRow(locker);
        if (videoRow != null) rows.Add(videoRow);
        rows.AddRange(Run.Get<MapSockets>().RowsBelowTasks.GetAll());
        return rows;
    }

    /// <returns>A row that offers coins for watching a video, or null if no video is available.</returns>
    static Component? VideoRow(Busy locker)
    {
        AdHandler.RequestToCache(VideoAdType.Task);
        var video = new TaskAdvController();
        bool hasSeenTaskLesson = MetaTutorialController.NewTaskIsShowen;
        if (!hasSeenTaskLesson || !video.CanShowAd()) return null;
        video.ReportReady();

        var coins = Row(10, Icon("coin", 62), Text(Digits(video.GetRewardCoin())).Sized(54));
        var watchButton = RowButton(coins, WatchVideo).Named("watch");
        return MakeRow("video", LocalizationTerms.Meta.Popup.TaskManager.WatchAdvertiseGetCoin, watchButton);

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

    /// <summary>Makes a row that looks like a task.</summary>
    static Component MakeRow(string picture, string text, Component button) =>
        Layers(TaskManagerItem.MakePaper(
            TaskManagerItem.MakeDescription(TaskParts.Framed(picture), TaskParts.Title(text, 44)), Layers(button)).AtTop())
            .Size(TaskManagerItem.Width, TaskManagerItem.Height + TaskManagerItem.Gap);

    static Button RowButton(Component face, Action tapped) => Button(face, tapped, ButtonLook.Secondary).Pad(24, 0).Size(380, 112);
}
