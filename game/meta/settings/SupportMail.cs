using System.Runtime.InteropServices;
using Wemble.Foundation;
using Wemble.Host;

namespace Wemble.Meta;

/// <summary>A mail that already tells which game, device and level it is about, so that nobody has to ask.</summary>
static class SupportMail
{
    public static string Address(string supportEmail) => supportEmail == "" ? ""
        : $"mailto:{supportEmail}?subject={Uri.EscapeDataString("About Wemble Help")}&body={Uri.EscapeDataString(Facts())}";

    static string Facts()
    {
        var run = Run.Current;
        var story = run.Get<MetaDataRepository>();
        return $"{{DeviceID: {run.Get<Device>().Id},Device: {RuntimeInformation.OSDescription}"
            + $",Processor: {Environment.ProcessorCount} Cores {RuntimeInformation.ProcessArchitecture},Memory: {GC.GetGCMemoryInfo().TotalAvailableMemoryBytes >> 20}"
            + $",Game Version: {BuildInfo.GetDefault().versionName}"
            + $",Unfinished Scenario: Day{story.GetCurrentDay()} Task {run.Get<Prefs>().Int("Last_Task_ID_Support")}"
            + $",Current Level: {MainContainer.MetaInventory.LastLevel},Runtime: {Environment.Version}}}";
    }
}
