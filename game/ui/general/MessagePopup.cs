using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>The base of small dialogs with a picture or a figure, a text, and one or two buttons.</summary>
public abstract class MessagePopup : BasePopup
{
    protected const float TextWidth = 640;

    protected static Label Message(string words) => Speech(words).Sized(38).Wide(TextWidth);

    /// <summary>The panel of a small message, with a close button.</summary>
    protected LayersBox Notice(string title, Component? picture, string words, params ReadOnlySpan<Component?> buttons) =>
        Panel(Look.Normal, title, CloseSelf, picture, Message(words), Row(Theme.Gap, buttons));

    /// <summary>A panel for dialogs that tell about an error.</summary>
    /// <param name="close">Called by the close button. Null: the panel has none.</param>
    /// <param name="isOffline">Whether the network is missing. This shows another picture.</param>
    protected static LayersBox ErrorPanel(
        Label message, Action confirm, Action? close, bool isOffline = false, string? title = null, string? button = null) =>
        Panel(Look.Normal, title ?? LocalizationTerms.General.Utils.Error, close,
            isOffline ? Icon("offline", 170) : Figure("toranj", 280, "sad"),
            message,
            Button(button ?? LocalizationTerms.General.Utils.Ok, confirm).AtLeast(300).Named("go on"));
}
