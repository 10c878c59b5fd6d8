using System.Runtime.InteropServices;

namespace Wemble.Meta;

/// <summary>A mail that already tells which game, device and level it is about, so that nobody has to ask.</summary>
static class SupportMail
{
    public static string Address(string supportEmail) => supportEmail == "" ? ""
        : $"mailto:{supportEmail}?subject={Uri.EscapeDataString("About Wemble Help")}&body={Uri.EscapeDataString(Facts())}";

    /// <summary>What a desktop can't tell reads 0.</summary>
    static string Facts()
    {
        var run = Run.Current;
        var story = run.Get<MetaDataRepository>();
        var device = run.Get<Device>();
        return $"{{DeviceID: {GeneralSettingPref.GetShownNumber()},Device: {device.Model}"
            + $",Processor: {Environment.ProcessorCount} Cores 0 GHz {RuntimeInformation.ProcessArchitecture}"
            + $",Graphics: {device.Graphics} | OpenGL | 0,Memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}"
            + $",Game Version: {BuildInfo.GetDefault().versionName}"
            + $",Unfinished Scenario: Day{story.GetCurrentDay()} Task {Stored.Int(ScenarioPlayer.SupportKey)}"
            + $",Current Level: {MainContainer.MetaInventory.LastLevel},Host Version: {Environment.Version}}}";
    }
}
