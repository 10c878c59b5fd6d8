using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps.Collectors;
using Wemble.Online;

namespace Wemble.Events;

/// <summary>What letter, billboard and splash ask of the server. Whatever fails leaves the game as it is without them.</summary>
static class SmallEvents
{
    public static async Task Collect<T>(T model) where T : class, ILiveOpsDataModel<T>
    {
        var run = Run.Current;
        try { await Register(model).TryToCollectLiveOpsData(model); }
        catch (System.Text.Json.JsonException e) { run.Note($"The event '{model.GetKey()}' can't be read: {e.Message}"); }
    }

    public static ILiveOpsDataCollectorController Register<T>(T model) where T : class, ILiveOpsDataModel<T>
    {
        var collectors = DependencyInjector.Instance!.GetDependency<ILiveOpsDataCollectorController>()!;
        collectors.Register(LiveOpsConfigurationModel.Of(model));
        return collectors;
    }

    /// <returns>Null: its pack can't be had.</returns>
    public static async Task<T?> Download<T>(string loadConfig) where T : class
    {
        var run = Run.Current;
        var entry = run.Get<Assets>().Load<LoadConfig>($"data/{loadConfig}")!;
        try { return (await DependencyInjector.Instance!.GetDependency<IAssetManagementService>()!.LoadAssetAsync<T>(entry)).Asset; }
        catch (Exception e) when (e is IOException or KeyNotFoundException)
        {
            run.Note($"The pack '{entry.label}' is not there: {e.Message}");
            return null;
        }
    }
}

/// <summary>An event that shows a sponsor's picture. SAVE: the names.</summary>
public abstract class SponsorDataModel<T> : LiveOpsDataModel<T> where T : SponsorDataModel<T>
{
    public string AdjustAnalyticKey = "", LinkUrl = "";

    public override void SetLiveOpsDataModel(T? sent)
    {
        if (sent != null) (AdjustAnalyticKey, LinkUrl) = (sent.AdjustAnalyticKey, sent.LinkUrl);
    }
}
