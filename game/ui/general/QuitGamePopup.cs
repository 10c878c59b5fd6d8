using Wemble.Host;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>The back key on the map with nothing open: does the player mean it?</summary>
public sealed class QuitGamePopup : MessagePopup
{
    public const string Path = "popups/quit-game";

    protected override Component Build() => Notice(LocalizationTerms.General.Utils.Exit, Parts.Figure("toranj", 330, "idle"),
        LocalizationTerms.Meta.Popup.QuitGamePopup,
        Button(LocalizationTerms.Fixed.Answer.No, CloseSelf).AtLeast(250),
        Button(LocalizationTerms.Fixed.Answer.Yes, YesButton, ButtonLook.Danger).AtLeast(250).Named("yes"));

    public void YesButton() => Run.Get<Leaving>().Leave();
}
