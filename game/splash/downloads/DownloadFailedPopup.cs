using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

sealed class DownloadFailedPopup : DownloadQuestion
{
    public const string Path = "popups/download-failed";

    bool isForced;

    /// <param name="isForced">Whether the player can only try again, because the game can't start without the download.</param>
    /// <returns>Whether to try again.</returns>
    public Task<bool> Ask(bool isForced)
    {
        this.isForced = isForced;
        return WaitForAnswer();
    }

    public override bool CanHandleBackButton() => !isForced;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Error, isForced ? null : CloseSelf,
        Icon("offline", 170), Message(LocalizationTerms.Downloads.Failed),
        Row(Theme.Gap, Yes(LocalizationTerms.Downloads.Retry), isForced ? null : No()));
}
