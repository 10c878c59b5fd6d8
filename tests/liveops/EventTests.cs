using Wemble.LiveOps;
using Wemble.Online;

namespace Wemble.Tests.LiveOps;

public sealed class EventTests : InsideRun
{
    readonly Feed feed = new();

    public EventTests() : base(new())
    {
        Run.Set<EventFeed>(feed);
    }

    sealed class Feed : EventFeed
    {
        public readonly Queue<EventAnswer> Answers = [];

        public override Task<EventAnswer> Ask(string eventName) => Task.FromResult(Answers.Dequeue());
    }

    sealed class Fair
    {
        public int Level = -1;
    }

    static LiveOpsData Entry(int id, string state, string payload = """{ "Fair": "{ \"Level\": 40 }" }""") => StoredJson.Read<LiveOpsData>($$"""
        { "id": {{id}}, "state_display": "{{state}}", "end_time": "2026-04-0{{id}}T00:00:00+03:30", "event_definition": { "config": [{ "value": {{payload}} }] } }
        """)!;

    [Fact]
    public void FirstActiveEntryIsUsed()
    {
        EventAnswer answer = new([Entry(1, "active"), Entry(2, "Active"), Entry(3, "Active")]);
        Assert.Equal((2, LiveOpsStatus.Active, 2, 40), (answer.ActiveEntry!.ID, answer.ActivationModel.LiveOpsStatus,
            answer.ActivationModel.EndTime.Day, answer.Payload<Fair>("Fair")!.Level));
    }

    [Fact]
    public void RequestWithoutAnAnswerIsRepeatedOnce()
    {
        feed.Answers.Enqueue(EventAnswer.NoInternet);
        feed.Answers.Enqueue(new([]));
        EventAnswer? answer = null;
        Run.Play(async () => answer = await new LiveOpsController().CollectLiveOpsData("Fair"));
        Assert.Equal(LiveOpsStatus.Inactive, answer!.ActivationModel.LiveOpsStatus);
    }

    [Theory]
    [InlineData("Active", """{ "Fair": "{ \"Level\": 40 }" }""", LiveOpsStatus.Active, 4, 40)]
    [InlineData("Active", """{ "Other": "{}" }""", LiveOpsStatus.Active, 4, -1)]
    [InlineData("Active", """{ "Fair": "broken" }""", LiveOpsStatus.PreActive, 0, -1)]
    [InlineData("Ended", "{}", LiveOpsStatus.Inactive, 0, -1)]
    [InlineData("offline", "{}", LiveOpsStatus.NoInternet, 0, -1)]
    [InlineData("switched off", "{}", LiveOpsStatus.PreActive, 0, -1)]
    public void EventGetsItsStatusFromTheServersAnswer(string state, string payload, LiveOpsStatus status, int id, int level)
    {
        feed.Answers.Enqueue(state switch { "offline" => EventAnswer.NoInternet, "switched off" => EventAnswer.SwitchedOff,
            _ => new([Entry(4, state, payload)]) });
        var fair = new LiveOpsDataModel<Fair>("Fair") { LiveOpsStatus = LiveOpsStatus.PreActive };
        Run.Play(() => new LiveOpsDataCollectorController().TryToCollectLiveOpsData(fair));
        Assert.Equal((status, id, level), (fair.LiveOpsStatus, fair.LiveOpsId, fair.Data.Level));
    }
}
