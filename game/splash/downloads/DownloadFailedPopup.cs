using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>Tells the player that a download has failed, and asks whether to try again.</summary>
sealed class DownloadFailedPopup : DownloadQuestion
{
    public const string Path = "popups/download-failed";

    bool isRequired;

    /// <param name="isRequired">Whether the game can't start without the download. Then the player can only try again.</param>
    /// <returns>Whether to try again.</returns>
    public Task<bool> Ask(bool isRequired)
    {
        this.isRequired = isRequired;
        return WaitForAnswer();
    }

    public override bool CanHandleBackButton() => !isRequired;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Error, isRequired ? null : CloseSelf,
        Icon("offline", 170), Message(LocalizationTerms.Downloads.Failed),
        Row(Theme.Gap, Yes(LocalizationTerms.Downloads.Retry), isRequired ? null : No()));
}
