using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The messages of the features, or the postman with his empty bag.</summary>
sealed class InboxMessageTab : View
{
    protected override void Started() => Run.Get<MapSockets>().MessagesShown.Tell();

    protected override Component Build() => Layers(NoMessages()).On(Run.Get<Pictures>().Of("panel-inset")).Fill();

    static Component NoMessages() => Column(Theme.Gap, Figure("mr-stamp", 440, "idle"), Heading(LocalizationTerms.Tasks.NoMessages).Sized(54));
}
