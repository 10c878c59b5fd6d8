namespace Wemble.Ui;

/// <summary>Tells the player that something went wrong.</summary>
public sealed class ErrorPopup : MessagePopup
{
    public const string Path = "popups/error";

    string message = "", title = "", button = "";

    /// <summary>Set to true if there is no network. The dialog then shows the picture for that.</summary>
    public bool IsOffline { get; set; }

    protected override bool ClosesSilently => true;

    public static void Show(string words, bool isOffline = false)
    {
        var dialog = MainContainer.PopupManager.ShowDialog<ErrorPopup>(Path);
        dialog.IsOffline = isOffline;
        dialog.SetConfig(words, LocalizationTerms.General.Utils.Error, LocalizationTerms.General.Utils.Confirm);
    }

    public void SetConfig(string text, string titleTextMessage, string buttonText)
    {
        message = text;
        title = titleTextMessage;
        button = buttonText;
        Rebuild();
    }

    protected override Component Build() => ErrorPanel(
        Message(message), confirm: CloseSelf, close: CloseSelf, IsOffline, title, button);
}
