using System.Runtime.InteropServices;

namespace Wemble.Meta;

/// <summary>
/// Prepares a mail to the support. Its text already contains the game's version, the device and the player's progress, so that the support
/// doesn't have to ask for them.
/// </summary>
static class SupportMail
{
    /// <returns>The link that opens the mail, or an empty text if the support has no address.</returns>
    public static string MailtoLink(string supportEmail)
    {
        if (supportEmail == "") return "";
        string subject = Uri.EscapeDataString("About Wemble Help");
        string body = Uri.EscapeDataString(DeviceAndProgress());
        return $"mailto:{supportEmail}?subject={subject}&body={body}";
    }

    /// <summary>Values that a desktop computer doesn't report are written as 0.</summary>
    static string DeviceAndProgress()
    {
        var run = Run.Current;
        var story = run.Get<MetaDataRepository>();
        var device = run.Get<Device>();
        long megabytes = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024);
        return $"{{DeviceID: {GeneralSettingPref.GetPublicId()},Device: {device.Model}"
            + $",Processor: {Environment.ProcessorCount} Cores 0 GHz {RuntimeInformation.ProcessArchitecture}"
            + $",Graphics: {device.GraphicsCard} | OpenGL | 0,Memory: {megabytes}"
            + $",Game Version: {BuildInfo.GetDefault().versionName}"
            + $",Unfinished Scenario: Day{story.GetCurrentDay()} Task {Stored.Int(ScenarioPlayer.TaskIdForSupportKey)}"
            + $",Current Level: {MainContainer.MetaInventory.LastLevel},Host Version: {Environment.Version}}}";
    }
}
