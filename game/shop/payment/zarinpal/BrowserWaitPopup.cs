using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Shop;

/// <summary>
/// Shown while the player pays in the browser. Closing it means "I am back". The player needs this if the browser never took the focus from
/// the game's window, because then the game can't notice the return.
/// </summary>
public sealed class BrowserWaitPopup : MessagePopup
{
    public const string Path = "popups/browser-wait";

    /// <summary>Replaces the usual dark background: the waiting dialog behind this one has darkened the screen already.</summary>
    protected override void Created() => Object.AddBehind(new Shade { Colour = default });

    protected override Component Build() =>
        Notice(LocalizationTerms.Shop.Choice.Browser, Icon("pay-web", 240), LocalizationTerms.Shop.Waiting.Browser, Spinner(80));

    /// <summary>Reports that the player is back. The purchase then ends, and closes this dialog.</summary>
    public override void CloseSelf() => Run.Get<DeepLinkUtility>().OnFocusChanged(hasFocus: true);
}
