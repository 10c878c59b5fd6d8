using Wemble.Meta;
using Wemble.Tests.Meta;
using Wemble.Ui;

namespace Wemble.Tests.Ui;

public class InboxTests
{
    sealed record Words(string Text) : IInboxElementData;

    sealed class Line : InboxElement<Words?>
    {
        protected override Component Build() => Parts.Text(Data?.Text ?? "no data");
    }

    static void Register(InboxManager inbox, string id, int order = 0) =>
        inbox.RegisterInboxElement(id, order, () => new Line(), new Words(id));

    [Fact]
    public void RowsShowOnceEachInTheOrderOfTheirIndexes()
    {
        using var map = new MapScene();
        var inbox = MainContainer.InboxManager;
        foreach (int order in (int[])[5, 1, 3]) Register(inbox, $"row {order}", order);
        foreach (string id in (string[])["a", "b"]) inbox.RegisterInboxElement<Words?>(id, 9, () => new Line(), null);
        Assert.Throws<ArgumentException>(() => Register(inbox, "row 5"));
        inbox.OpenInboxTab();
        map.Run.Play(1);
        ((TaskInboxPopup)MapScene.Popups.Top!).TryToChangeTab(InboxTabsState.InboxMessageTab);
        map.Run.Play(1);
        inbox.TryForceUpdateInboxTabPresenter();
        map.Run.Step();
        Assert.Equal(["row 1", "row 3", "row 5", null, null], map.Run.Root.FindAllBelow<Line>().Select(line => line.Data?.Text));
        Assert.True(map.Hand.Sees("row 3"));
    }

    [Theory]
    [InlineData("[1,0]", new[] { InboxTabsState.InboxMessageTab, InboxTabsState.TaskTab })]
    [InlineData("[1]", new[] { InboxTabsState.TaskTab, InboxTabsState.InboxMessageTab })]
    public void ServerCanReorderTheTabsButNotRemoveTheTasks(string sent, InboxTabsState[] tabs)
    {
        using var run = new Run();
        using var here = run.Enter();
        ABTestRepository.AbTestableConfig("inbox-config-key").Save(
            """{"inboxUiConfigRepository":{"inboxUiConfigs":{"inboxUiResourcesList":[{"inboxTabType":1,"resourceInboxTabsState":""" + sent + "}]}}}");
        Assert.Equal(tabs, InboxConfig.CurrentTabs);
    }

    [Theory]
    [InlineData("Clan_DONATIONS_*", 2)]
    [InlineData("Clan_DONATIONS_?", 3)]
    [InlineData("a.c", 4)]
    [InlineData("Clan", 4)]
    public void APatternRemovesOnlyTheRowsThatMatch(string pattern, int left)
    {
        var inbox = new InboxManager();
        foreach (string id in (string[])["Clan_DONATIONS_", "Clan_DONATIONS_7", "Clan_BANNER", "abc"]) Register(inbox, id);
        inbox.UnRegisterInboxElementByMatchingWildcardPattern(pattern);
        Assert.Equal(left, inbox.Count);
    }
}
