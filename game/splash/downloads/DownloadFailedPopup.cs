using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

sealed class DownloadFailedPopup : DownloadQuestion
{
    public const string Path = "popups/download-failed";

    bool isForced;

    /// <param name="hasToSayYes">There is no way past it but another try.</param>
    public Task<bool> Ask(bool hasToSayYes)
    {
        isForced = hasToSayYes;
        return Answer();
    }

    public override bool CanHandleBackButton() => !isForced;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Error, isForced ? null : CloseSelf,
        Icon("offline", 170), Message(LocalizationTerms.Downloads.Failed), Row(Theme.Gap, Yes(LocalizationTerms.Downloads.Retry), isForced ? null : No()));
}
