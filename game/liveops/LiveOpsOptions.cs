using System.ComponentModel;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps.Providers;
using Wemble.Online;

namespace Wemble.LiveOps;

public sealed class LiveOpsOptions
{
    const string Group = "Live events";

    [Category(Group)] public string EventName { get; set; } = "ProgressiveOffer";

    /// <summary>Runs all three providers for the event and logs what each model hears.</summary>
    [Category(Group)]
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
