using Wemble.Foundation;
using Wemble.Host;
using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The garden's cat and its name. A story step may insist on a name.</summary>
public sealed class CatProfilePopup : BasePopup
{
    public const string Path = "popups/cat-profile";

    bool isNameMissing;

    protected override bool GivesWay => true;

    /// <summary>It does not close before the player has named the cat.</summary>
    public void SetForcedEnterName() => isNameMissing = true;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.CatProfile.Title, CloseSelf,
        Figure("cat-walking", 300, "happy"),
        Row(0, Text("").Sized(54).OneLine().Shows(CatProfilePrefs.GetCatName, name => name)).Inset().Size(560, 110),
        Button(LocalizationTerms.Meta.Popup.CatProfile.ChangeName, ShowChangeCatNamePopup, ButtonLook.Secondary).Named("rename"));

    public void ShowChangeCatNamePopup()
    {
        var names = MainContainer.PopupManager.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        names.Config(CatProfilePrefs.GetCatName());
        names.OnInputFieldChanged(_ => isNameMissing = false);
    }

    public override void CloseSelf()
    {
        if (!isNameMissing) base.CloseSelf();
    }
}
