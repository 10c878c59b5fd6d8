using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>While the player is in the browser. To close it says "I am back": a window that never lost the focus won't regain it.</summary>
public sealed class BrowserWaitPopup : MessagePopup
{
    public const string Path = "popups/browser-wait";

    /// <summary>The waiting dialog below has darkened the screen already.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default });

    protected override Component Build() => Notice(LocalizationTerms.Shop.Choice.Browser, Icon("pay-web", 240), LocalizationTerms.Shop.Waiting.Browser, Spinner(80));

    public override void CloseSelf() => Run.Get<DeepLinkUtility>().TellFocused(true);
}
