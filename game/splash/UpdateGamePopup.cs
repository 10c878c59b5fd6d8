using Wemble.Ui;
using static Wemble.Ui.Kit;

namespace Wemble.Splash;

/// <summary>There is a newer version. One that has to be taken leaves no way past the dialog.</summary>
public sealed class UpdateGamePopup : MessagePopup
{
    public const string Path = "popups/update-game";

    string words = LocalizationTerms.Splash.Update.Text;
    (string Text, bool IsForce) told;
    bool canCancel = true;

    /// <param name="text">Empty: the game's own words.</param>
    public void Config(string text, bool isForceUpdate)
    {
        told = (text, isForceUpdate);
        if (text.Length > 0) words = text;
        canCancel = !isForceUpdate;
    }

    public bool Says(string text, bool isForceUpdate) => told == (text, isForceUpdate);

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Splash.Update.Title, canCancel ? CloseSelf : null,
        Parts.Figure("toranj", 330, "happy"), Message(words), Button(LocalizationTerms.Splash.Update.Get, OpenStore).AtLeast(300).Named("update"));

    static void OpenStore() => AddressPopup.Open(BuildInfo.GetDefault().storeAddress);

    public override bool CanHandleBackButton() => canCancel;

    public override void CloseSelf()
    {
        if (canCancel) base.CloseSelf();
    }
}
