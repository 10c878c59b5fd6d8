using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>Shows the size of the download, and asks whether to start it.</summary>
sealed class DownloadSizePopup : DownloadQuestion
{
    public const string Path = "popups/download-size";

    int megabytes;

    public Task<bool> Ask(int downloadSizeInMb)
    {
        megabytes = downloadSizeInMb;
        return WaitForAnswer();
    }

    protected override Component Build() => Notice(LocalizationTerms.Downloads.Title,
        Row(Theme.Gap, Icon("icon-download", 110), Text($"{Digits(megabytes)}Mb").Sized(64).OneLine()).Inset(),
        LocalizationTerms.Downloads.Question, Yes(LocalizationTerms.Downloads.Fetch), No());
}
