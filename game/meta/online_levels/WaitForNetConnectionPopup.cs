using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>
/// Shown while the game downloads a level that must come from the server. The dialog tries nine times, once a second, and then tells the
/// player that it failed.
/// </summary>
public sealed class WaitForNetConnectionPopup : MessagePopup
{
    public const string Path = "popups/wait-for-level";

    const int MaxAttempts = 9;

    Action? onSuccess;

    /// <summary>Three texts take turns. The first stands there when the dialog opens, and the third comes with the first attempt.</summary>
    int textNumber = 1;
    bool hasFailed;

    string WaitingText => (textNumber % 3) switch
    {
        1 => PlainTerms.WaitForNetConnectionLevel1,
        2 => PlainTerms.WaitForNetConnectionLevel2,
        _ => PlainTerms.WaitForNetConnectionLevel3,
    };

    /// <param name="onSuccess">Called once, when the level is downloaded or the server has no other version of it.</param>
    public void SetConfig(OnlineLevelLoaderLogic downloader, Action onSuccess)
    {
        this.onSuccess = onSuccess;
        Begin(TryUntilLastAttempt(downloader));
    }

    IEnumerator<Wait> TryUntilLastAttempt(OnlineLevelLoaderLogic downloader)
    {
        yield return Wait.Frame;  // the dialog appears before the first attempt

        // Start a download each second, even if the last one is still running. The first that succeeds closes the dialog and ends the loop.
        for (int attempt = 1; attempt <= MaxAttempts; attempt++)
        {
            textNumber = attempt + 2;
            Run.Watch(TryToDownload(downloader), "the download of a level");
            yield return Wait.Seconds(1);
        }
        hasFailed = true;
        Rebuild();
    }

    async Task TryToDownload(OnlineLevelLoaderLogic downloader)
    {
        int nextLevel = MainContainer.MetaInventory.LastLevel;  // the last level that is open, which the player plays next
        var download = await downloader.Download(nextLevel);

        // If the server has no newer version, the player plays the level that came with the game.
        bool canPlay = download is LevelDownload.Arrived or LevelDownload.NotOnTheServer;

        // If this download has failed, check whether another download has brought the level meanwhile.
        if (!canPlay) canPlay = !downloader.CheckIfTheLevelNeedsToBeForceDownload();
        if (!canPlay || IsGone) return;
        var callback = onSuccess;
        onSuccess = null;
        callback?.Invoke();
    }

    protected override Component Build() => hasFailed
        ? Notice(
            LocalizationTerms.General.Utils.Error,
            Icon("offline", 170),
            PlainTerms.WaitForNetConnectionFailed,
            LeaveButton(LocalizationTerms.General.Utils.Confirm).Named("go on"))
        : Panel(Look.Normal, PlainTerms.Loading, CloseSelf,
            Figure("cat-walking", 220, "walk"),
            Text("").Shows(() => WaitingText, text => text).Sized(38).OneLine().Wide(TextWidth),
            LeaveButton(LocalizationTerms.General.Error.WaitForNetConnectionCancel));

    Button LeaveButton(string text) => Button(text, CloseSelf, ButtonLook.Secondary).AtLeast(300);
}
