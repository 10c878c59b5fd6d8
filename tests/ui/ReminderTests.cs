using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class ReminderTests
{
    sealed class Board : List<int>, INoticeBoard
    {
        public void Show(Notice notice) => Add(notice.Id);
        public void Close(int id) => Remove(id);
    }

    static double[] HoursAhead(Run run, string channel) =>
        [.. run.Get<Notices>().Waiting.Where(notice => notice.Channel == channel)
            .Select(notice => Math.Round((notice.At - run.Clock.Utc).TotalHours, 2)).Order()];

    [Fact]
    public void ReminderAfterFourHoursIsScheduledOnlyAtTheFirstStart()
    {
        using var map = new MapScene();
        Assert.Equal([4, 72, 168, 504], HoursAhead(map.Run, "daily_reward"));
        for (int start = 0; start < 2; start++)
        {
            map.Run.Root.Make("next start", o => o.Add<NotificationController>());
            map.Run.Step();
            Assert.Equal([72, 168, 504], HoursAhead(map.Run, "daily_reward"));
        }
    }

    [Theory]
    [InlineData(2, false, 1.33)]
    [InlineData(5, false, null)]
    [InlineData(2, true, null)]
    public void LeavingTheWindowSchedulesAReminderForFullHearts(int hearts, bool isEndless, double? hours)
    {
        using var map = new MapScene();
        MapScene.Inventory.Heart = hearts;
        MapScene.Inventory.HeartLastTime = map.Run.Clock.Utc.AddMinutes(-10);
        if (isEndless) MapScene.Inventory.AddInfinityTime(30);
        map.Run.TellFocused(false);
        map.Run.TellPaused(true);
        Assert.Equal(hours == null ? [] : [hours.Value], HoursAhead(map.Run, "heart"));
        map.Run.TellFocused(true);
        Assert.Empty(HoursAhead(map.Run, "heart"));
    }

    [Fact]
    public void TheHeartReminderStaysIfThePlayerLeavesRightAfterTheStart()
    {
        using var map = new MapScene();
        MapScene.Inventory.Heart = 2;
        var firstFrame = map.Run.Get<FirstFrame>();
        firstFrame.PostponeOtherWork();
        map.Run.Root.Make("next start", o => o.Add<NotificationController>());
        map.Run.Step();
        map.Run.TellFocused(false);
        firstFrame.RunNextWork();
        Assert.Single(HoursAhead(map.Run, "heart"));
    }

    [Fact]
    public void OnlyTheNewestDueNoticeOfAChannelShowsOnceAndOnlyWhileThePlayerIsAway()
    {
        using var run = new Run();
        var (notices, board, now) = (run.Get<Notices>(), new Board(), run.Clock.Utc);
        notices.Board = board;
        int[] ids = [.. new[] { ("a", 1), ("a", 3), ("a", 2), ("b", 2), ("c", 2),
            ("d", 0) }.Select(n => notices.Schedule(n.Item1, "", "", now.AddHours(n.Item2)))];
        notices.Cancel(ids[4]);
        notices.ShowDue(now, isAway: false);
        foreach (int hours in (int[])[5, -5, 5]) notices.ShowDue(now.AddHours(hours), isAway: true);
        Assert.Equal([ids[1], ids[3]], board);
        notices.Cancel(ids[1]);
        Assert.Equal([ids[3]], board);
    }

    [Theory]
    [InlineData(Localization.WemblePersian)]
    [InlineData(Localization.WembleEnglish)]
    public void EachKindOfReminderHasItsTexts(string language)
    {
        using var run = new Run(new() { Strict = true });
        using var here = run.Enter();
        run.Get<Localization>().Language = language;
        foreach (var kind in typeof(NotificationHelper).GetMethods()
            .Where(method => method.Name.StartsWith("Create", StringComparison.Ordinal)))
            for (int i = 0; i < 12; i++)
                kind.Invoke(null, [.. kind.GetParameters()
                    .Select(p => p.ParameterType == typeof(DateTimeOffset) ? run.Clock.Utc : (object)(i % 3))]);
        Assert.All(run.Get<Notices>().Waiting.SelectMany(notice => new[] { notice.Title, notice.Text }),
            words => Assert.Matches("^[^/]+$", words));
    }
}
