using Wemble.Host;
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
}
