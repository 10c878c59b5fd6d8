using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The tab of the inbox with the messages that features have registered with the <see cref="InboxManager"/>.</summary>
sealed class InboxMessageTab : View, IInboxMessageTab
{
    readonly InboxManager inbox = MainContainer.InboxManager;
    ColumnBox rows = null!;
    Component empty = null!;

    protected override Component Build() => Layers(
        Layers(Scroll(rows = Column(Theme.Inner).Fill()).Fill()).Pad(Theme.Inner, Theme.Inner).Fill(),
        empty = Column(Theme.Gap, Figure("mr-stamp", 440, "idle"), Heading(LocalizationTerms.Tasks.NoMessages).Sized(54)))
        .On("panel-inset").Fill();

    protected override void Started()
    {
        inbox.Tab = this;
        inbox.ClearAllRegisteredInboxElements();
        Run.Get<MapSockets>().MessagesShown.CallAll();
        inbox.UpdateInboxTabPresenter(this);
    }

    protected override void Destroyed()
    {
        if (inbox.Tab == this) inbox.Tab = null;
    }

    public void GotoEmptyMode()
    {
        rows.Refill(() => []);
        empty.Object.Active = true;
    }

    public void ExitEmptyMode() => empty.Object.Active = false;
    public void InstantiateIntoInbox(Func<View> row) => rows.Add(() => [Part("message", row()).Fill()]);
}
