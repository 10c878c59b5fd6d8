using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>A dialog with a question about the download. The download waits for the answer. Closing the dialog means no.</summary>
abstract class DownloadQuestion : MessagePopup
{
    readonly TaskCompletionSource<bool> answer = new();

    protected Task<bool> WaitForAnswer()
    {
        Rebuild();
        return answer.Task;
    }

    protected Button Yes(string words) => Button(words, () =>
    {
        CloseNow();
        answer.TrySetResult(true);  // Destroyed, which answers no, is only called at the end of the frame
    }).AtLeast(270).Named("go on");

    protected Button No() => Button(LocalizationTerms.Downloads.Later, CloseSelf, ButtonLook.Secondary).AtLeast(270).Named("no");

    protected override void Destroyed() => answer.TrySetResult(false);
}
