using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps.Providers;
using Wemble.Online;

namespace Wemble.LiveOps;

[Category("Live Events")]
public sealed class LiveOpsOptions
{
    [Option("The key of an event of the server's calendar.")]
    public string EventName { get; set; } = "ProgressiveOffer";

    [Option("Runs all three providers for EventName, and writes what each model hears.")]
    public void CollectEvent()
    {
        var run = Run.Current;
        var (reply, times, data, assets) = (new LiveOpsJwtDto(), new Times(EventName), new Data { Key = EventName }, new Art());
        times.ModelChanged = () => run.Note($"ActivationModel Changed: LiveOpsStatus:{times.LiveOpsStatus}");
        data.ModelChanged = () => run.Note($"DataModelChanged Changed: Level:{data.Level}");
        assets.ModelChanged = () => run.Note($"AssetModelChanged Changed: SpriteIsReceived:{assets.sprite != null}");
        DependencyInjector.Instance!.GetDependency<ILiveOpsController>()!.CollectLiveOpsData(new(
            new JwtLiveOpsActivationModelProvider(reply, times),
            new JwtLiveOpsDataModelProvider<Data>(reply, data),
            new LoadConfigBasedLiveOpsAssetModelProvider<Art>(new LoadConfig { directAsset = new Art { sprite = "cup" } }, assets)));
    }

    sealed class Times(string key) : LiveOpsActivationModel
    {
        public override string GetKey() => key;
    }

    sealed class Data : ILiveOpsDataModel<Data>
    {
        public int Level;
        internal string Key = "";

        public int ID { get; set; }
        [System.Text.Json.Serialization.JsonIgnore] public Action? ModelChanged { get; set; }
        public string GetKey() => Key;
        public void SetData(Data? data) => Level = data?.Level ?? 0;
    }

    sealed class Art : ILiveOpsAssetModel<Art>
    {
        public string? sprite;

        public Action? ModelChanged { get; set; }
        public void SetData(Art data) => sprite = data.sprite;
    }
}
