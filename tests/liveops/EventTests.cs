using Wemble.Host;
using Wemble.LiveOps;
using Wemble.LiveOps.Providers;
using Wemble.Online;
using Collectors = Wemble.LiveOps.Collectors;
using static Wemble.LiveOps.Providers.LiveOpsModelCollectionFailReason;

namespace Wemble.Tests.LiveOps;

public sealed class EventTests : IDisposable
{
    readonly Run run = new();
    readonly Run.Entered here;
    readonly Feed feed = new();
    readonly Times times = new();
    readonly Data data = new();
    readonly List<LiveOpsModelCollectionFailReason> failures = [];

    public EventTests()
    {
        here = run.Enter();
        run.Set<EventFeed>(feed);
    }

    public void Dispose()
    {
        here.Dispose();
        run.Dispose();
    }

    sealed class Feed : EventFeed
    {
        public EventAnswer Answer = EventAnswer.NoInternet;
        public int Requests;

        public override Task<EventAnswer> Ask(string eventName)
        {
            Requests++;
            return Task.FromResult(Answer);
        }
    }

    sealed class Times : LiveOpsActivationModel
    {
        public override string GetKey() => "Fair";
    }

    sealed class Data : ILiveOpsDataModel<Data>
    {
        public int Level;
        public int ID { get; set; }
        public Action? ModelChanged { get; set; }
        public string GetKey() => "Fair";
        public void SetData(Data? data) => Level = data!.Level;
    }

    sealed class Wheel : Collectors.LiveOpsDataModel<Wheel>
    {
        public int Level;
        public override string GetKey() => "Fair";
        public override void SetLiveOpsDataModel(Wheel? data) => Level = data?.Level ?? -1;
    }

    static LiveOpsData Entry(int id, string state, string key = "Fair") => StoredJson.Read<LiveOpsData>($$$"""
        { "id": {{{id}}}, "state_display": "{{{state}}}", "end_time": "2026-04-0{{{id}}}T00:00:00+03:30",
          "event_definition": { "config": [{ "value": { "{{{key}}}": "{ \"Level\": {{{id}}}0 }" } }] } }
        """)!;

    void Collect(bool dataFirst = false)
    {
        var reply = new LiveOpsJwtDto();
        ILiveOpsModelProvider a = new JwtLiveOpsActivationModelProvider(reply, times), b = new JwtLiveOpsDataModelProvider<Data>(reply, data);
        new LiveOpsController().CollectLiveOpsData(dataFirst ? new(b, a) : new(a, b), failures.Add);
    }

    [Fact]
    public void TheFirstActiveEntryFillsAllModelsFromOneRequest()
    {
        feed.Answer = new([Entry(1, "active"), Entry(2, "Active"), Entry(3, "Active")]);
        Collect();
        Assert.Equal((LiveOpsStatus.Active, 2, 2, 20, 1), (times.LiveOpsStatus, times.EndTime.Day, data.ID, data.Level, feed.Requests));
        Assert.Empty(failures);
    }

    [Fact]
    public void AProviderThatFailsDoesNotStopTheNext()
    {
        Collect();
        Assert.Equal([NoInternet, NoInternet], failures);
        Assert.Equal(2, feed.Requests);
    }

    [Fact]
    public void AProviderThatThrowsEndsTheCollection()
    {
        feed.Answer = new([Entry(1, "Active", key: "Other")]);
        Collect(dataFirst: true);
        Assert.Equal([NotFound], failures);
        Assert.Equal(LiveOpsStatus.Inactive, times.LiveOpsStatus);
    }

    [Theory]
    [InlineData("Active", "Fair", LiveOpsStatus.Active, 4, 40, 1)]
    [InlineData("Active", "Other", LiveOpsStatus.Active, 4, -1, 1)]
    [InlineData("Ended", "Fair", LiveOpsStatus.Inactive, 0, 0, 1)]
    [InlineData("offline", "", LiveOpsStatus.NoInternet, 0, 0, 1)]
    [InlineData("switched off", "", LiveOpsStatus.PreActive, 0, 0, 0)]
    public void ARegisteredModelHearsHowItsEventStands(string state, string key, LiveOpsStatus status, int id, int level, int calls)
    {
        feed.Answer = state switch { "offline" => EventAnswer.NoInternet, "switched off" => EventAnswer.SwitchedOff, _ => new([Entry(4, state, key)]) };
        int heard = 0;
        var wheel = new Wheel { LiveOpsStatus = LiveOpsStatus.PreActive, OnLiveOpsStatusChange = () => heard++ };
        var controller = new Collectors.LiveOpsDataCollectorController();
        controller.Register(Collectors.LiveOpsConfigurationModel.Of(wheel));
        run.Play(() => controller.TryToCollectLiveOpsData(wheel));
        Assert.Equal((status, id, level, calls), (wheel.LiveOpsStatus, wheel.LiveOpsId, wheel.Level, heard));
    }
}
