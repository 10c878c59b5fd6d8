using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>The garden's cat and its name. A story step may insist on a name.</summary>
public sealed class CatProfilePopup : BasePopup
{
    public const string Path = "popups/cat-profile";

    const double AnswerSeconds = 1.2;

    Figure cat = null!;
    Component name = null!;
    bool isForced, isNameMissing;

    protected override bool HidesUnderOtherDialogs => true;

    /// <summary>It does not close before the player has named the cat.</summary>
    public void SetForcedEnterName() => isForced = isNameMissing = true;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.CatProfile.Title, isNameMissing ? null : CloseSelf,
        cat = Figure("cat-walking", 300, "happy"),
        name = Layers(Text("").Sized(50).OneLine().Shows(CatProfilePrefs.GetCatName, name => name)).Pad(26, 0).Size(560, 100).On("text-field").Tap(ShowChangeCatNamePopup).Named("name"),
        Row(Theme.Gap,
            Button(LocalizationTerms.Meta.Popup.CatProfile.ChangeName, ShowChangeCatNamePopup, ButtonLook.Secondary).Named("rename"),
            isForced ? Button(LocalizationTerms.Story.KeepName, KeepName).Named("go on") : null)).Wide(isForced ? 920 : 776);

    /// <summary>Stored, it stays the cat's name in the other language too.</summary>
    void KeepName()
    {
        CatProfilePrefs.SetCatName(CatProfilePrefs.GetCatName());
        isNameMissing = false;
        Answer();
        IsClosing = true;
        Object.Later(AnswerSeconds, () =>
        {
            IsClosing = false;
            CloseSelf();
        });
    }

    /// <summary>The cat likes what it is called.</summary>
    void Answer()
    {
        PlindoAudio.Play(AudioLibrary.CAT_MEOW);
        cat.Object.Punch(new(.12f, .18f, 0), .6, swings: 3);
        cat.Object.Throw("stars");
        name.Object.Punch(new(.12f, .12f, 0), .6);
    }

    public void ShowChangeCatNamePopup()
    {
        var names = MainContainer.PopupManager.ShowDialog<TournamentUsernamePopup>(TournamentUsernamePopup.Path);
        names.Config(CatProfilePrefs.GetCatName());
        names.OnInputFieldChanged(_ =>
        {
            isNameMissing = false;
            Rebuild();
            Answer();
        });
    }

    public override void CloseSelf()
    {
        if (!isNameMissing) base.CloseSelf();
    }
}
