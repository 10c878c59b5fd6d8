using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Asks whether the player wants to quit the game. It opens when the back key is pressed on the map while no dialog is open, and when the
/// window is closed during a level, if that costs the player something.
/// </summary>
public sealed class QuitGamePopup : MessagePopup
{
    public const string Path = "popups/quit-game";

    /// <summary>Makes a part that warns of what the player loses by quitting now.</summary>
    public Func<Component>? Warning { get; set; }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.General.Utils.Exit, CloseSelf,
        Parts.Figure("toranj", 330, "idle"), Message(LocalizationTerms.Meta.Popup.QuitGamePopup), Warning?.Invoke(),
        Parts.Row(Theme.Gap,
            Button(LocalizationTerms.Fixed.Answer.No, CloseSelf).AtLeast(250).Named("stay"),
            Button(LocalizationTerms.Fixed.Answer.Yes, YesButton, ButtonLook.Danger).AtLeast(250).Named("yes")));

    public void YesButton() => Run.Get<GameExit>().Quit();
}
