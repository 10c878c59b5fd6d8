using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The tab of the inbox with the messages that features have registered with the <see cref="InboxManager"/>.</summary>
sealed class InboxMessageTab : View, IInboxMessageTab
{
    readonly InboxManager inbox = MainContainer.InboxManager;
    ColumnBox rows = null!;
    Component emptyNotice = null!;

    protected override Component Build() => Layers(
        Layers(Scroll(rows = Column(Theme.Inner).Fill()).Fill()).Pad(Theme.Inner, Theme.Inner).Fill(),
        emptyNotice = Column(Theme.Gap, Figure("mr-stamp", 440, "idle"), Heading(LocalizationTerms.Tasks.NoMessages).Sized(54)))
        .On("panel-inset").Fill();

    protected override void Started()
    {
        inbox.Tab = this;
        inbox.ClearAllRegisteredInboxElements();  // forgets which rows the last tab showed, so that this one gets all of them
        Run.Get<MapSockets>().MessagesShown.CallAll();  // features register their messages
        inbox.UpdateInboxTabPresenter(this);
    }

    protected override void Destroyed()
    {
        if (inbox.Tab == this) inbox.Tab = null;
    }

    public void GotoEmptyMode()
    {
        rows.Refill(() => []);
        emptyNotice.Object.Active = true;
    }

    public void ExitEmptyMode() => emptyNotice.Object.Active = false;
    public void InstantiateIntoInbox(Func<View> row) => rows.Add(() => [Part("message", row()).Fill()]);
}
