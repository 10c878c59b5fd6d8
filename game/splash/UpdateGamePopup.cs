using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>Tells the player that there is a newer version of the game. If the update is forced, the dialog can't be closed.</summary>
public sealed class UpdateGamePopup : MessagePopup
{
    public const string Path = "popups/update-game";

    string message = LocalizationTerms.Splash.Update.Text;
    string textFromServer = "";
    bool canCancel = true;

    /// <param name="text">The server's message to the player. If it is empty, the game uses its own.</param>
    public void Config(string text, bool isForceUpdate)
    {
        textFromServer = text;
        if (text.Length > 0) message = text;
        canCancel = !isForceUpdate;
    }

    /// <summary>Whether the dialog was opened with these settings.</summary>
    public bool HasSettings(string text, bool isForceUpdate) => text == textFromServer && isForceUpdate == !canCancel;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Splash.Update.Title, canCancel ? CloseSelf : null,
        Parts.Figure("toranj", 330, "happy"),
        ExternalText(message, lines: 6).InSpeechFont().Sized(38).Wide(TextWidth),  // with more lines, the title would be cut off
        Button(LocalizationTerms.Splash.Update.Get, OpenStore).AtLeast(300).Named("update"));

    static void OpenStore() => AddressPopup.Open(BuildInfo.GetDefault().storeAddress);

    public override bool CanHandleBackButton() => canCancel;

    public override void CloseSelf()
    {
        if (canCancel) base.CloseSelf();
    }
}
