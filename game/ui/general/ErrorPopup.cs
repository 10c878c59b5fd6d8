namespace Wemble.Ui;

/// <summary>Something went wrong, said kindly.</summary>
public sealed class ErrorPopup : MessagePopup
{
    public const string Path = "popups/error";

    string message = "", title = "", button = "";

    /// <summary>The network is at fault: only then the picture says so.</summary>
    public bool IsOffline { get; set; }

    public static void Show(string words, bool isOffline = false)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<ErrorPopup>(Path);
        dialog.IsOffline = isOffline;
        dialog.SetConfig(words, LocalizationTerms.General.Utils.Error, LocalizationTerms.General.Utils.Confirm);
    }

    public void SetConfig(string text, string titleTextMessage, string buttonText)
    {
        (message, title, button) = (text, titleTextMessage, buttonText);
        Rebuild();
    }

    protected override Component Build() => ErrorPanel(Message(message), CloseSelf, CloseSelf, IsOffline, title, button);
}
