using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Shows the garden's cat and lets the player rename it. A step of the story can require that the player names it.</summary>
public sealed class CatProfilePopup : BasePopup
{
    public const string Path = "popups/cat-profile";

    const double MeowSeconds = 1.2;

    Figure cat = null!;
    Component name = null!;
    bool isNameRequired, isNameMissing;

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>From now on the dialog can't be closed before the player has named the cat or kept its name.</summary>
    public void SetForcedEnterName()
    {
        isNameRequired = true;
        isNameMissing = true;
    }

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.CatProfile.Title,
        isNameMissing ? null : CloseSelf,
        cat = Figure("cat-walking", 300, "happy"),
        name = Layers(Text("").Sized(50).OneLine().Shows(CatProfilePrefs.GetCatName, name => name)).Pad(26, 0).Size(560, 100)
            .On("text-field").Tap(ShowChangeCatNamePopup).Named("name"),
        Row(Theme.Gap,
            Button(LocalizationTerms.Meta.Popup.CatProfile.ChangeName, ShowChangeCatNamePopup, ButtonLook.Secondary).Named("rename"),
            isNameRequired ? Button(LocalizationTerms.Story.KeepName, KeepName).Named("go on") : null))
        .Wide(isNameRequired ? 920 : 776);

    /// <summary>Stores the name that the cat has by default, so that it stays the same if the player changes the language.</summary>
    void KeepName()
    {
        CatProfilePrefs.SetCatName(CatProfilePrefs.GetCatName());
        isNameMissing = false;
        Meow();
        IsClosing = true;  // nothing can be tapped while the cat meows
        Object.Later(MeowSeconds, () =>
        {
            IsClosing = false;  // otherwise CloseSelf() would do nothing
            CloseSelf();
        });
    }

    /// <summary>The cat meows and jumps, to show that it likes its name.</summary>
    void Meow()
    {
        PlindoAudio.Play(AudioLibrary.CAT_MEOW);
        cat.Object.Punch(new(.12f, .18f, 0), .6, swings: 3);
        cat.Object.StartBurst("stars");
        name.Object.Punch(new(.12f, .12f, 0), .6);
    }

    public void ShowChangeCatNamePopup()
    {
        // The dialog in which players enter their own name can also ask for the cat's name.
        var nameDialog = MainContainer.PopupManager.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        nameDialog.Config(currentCatName: CatProfilePrefs.GetCatName());
        nameDialog.OnSaved(_ =>
        {
            isNameMissing = false;
            Rebuild();
            Meow();
        });
    }

    public override void CloseSelf()
    {
        if (!isNameMissing) base.CloseSelf();
    }
}
