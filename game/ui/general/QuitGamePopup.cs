using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>The back key on the map with nothing open: does the player mean it?</summary>
public sealed class QuitGamePopup : MessagePopup
{
    public const string Path = "popups/quit-game";

    /// <summary>What leaving costs just now.</summary>
    public Func<Component>? Warning { get; set; }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Exit, CloseSelf,
        Parts.Figure("toranj", 330, "idle"), Message(LocalizationTerms.Meta.Popup.QuitGamePopup), Warning?.Invoke(),
        Parts.Row(Theme.Gap,
            Button(LocalizationTerms.Fixed.Answer.No, CloseSelf).AtLeast(250).Named("stay"),
            Button(LocalizationTerms.Fixed.Answer.Yes, YesButton, ButtonLook.Danger).AtLeast(250).Named("yes")));

    public void YesButton() => Run.Get<GameExit>().Quit();
}
