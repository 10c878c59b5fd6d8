using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A picture or a figure, a sentence, and one button: what all small notices look like.</summary>
public abstract class MessagePopup : BasePopup
{
    protected const float TextWidth = 640;

    protected static Label Message(string words) => Speech(words).Sized(38).Wide(TextWidth);

    protected LayersBox Notice(string title, Component? picture, string words, params ReadOnlySpan<Component?> buttons) =>
        Panel(Look.Normal, title, CloseSelf, picture, Message(words), Row(Theme.Gap, buttons));

    /// <summary>The one look of whatever went wrong.</summary>
    /// <param name="close">Of the cross; without it there is none.</param>
    protected static LayersBox ErrorPanel(Label message, Action confirm, Action? close, bool isOffline = false, string? title = null, string? button = null) =>
        Panel(Look.Normal, title ?? LocalizationTerms.General.Utils.Error, close,
            isOffline ? Icon("offline", 170) : Figure("toranj", 280, "sad"),
            message,
            Button(button ?? LocalizationTerms.General.Utils.Ok, confirm).AtLeast(300).Named("go on"));
}
