using Wemble.Host;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Something went wrong, said kindly.</summary>
public sealed class ErrorPopup : MessagePopup
{
    public const string Path = "popups/error";

    string message = "", title = "", button = "";

    public void SetConfig(string text, string titleTextMessage, string buttonText)
    {
        (message, title, button) = (text, titleTextMessage, buttonText);
        Rebuild();
    }

    protected override Component Build() =>
        Notice(title, Parts.Icon("offline", 170), message, Button(button, CloseSelf).AtLeast(300));
}
