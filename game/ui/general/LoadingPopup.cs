using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Asks the player to wait. It has no close button: the code that opened it closes it. See <see cref="Waiting"/>.</summary>
public sealed class LoadingPopup : BasePopup
{
    public const string Path = "popups/loading";

    Action? onClick;

    /// <summary>Sets the callback for the first tap on the dialog. It is called only once.</summary>
    public void AddOnClickListener(Action callback) => onClick = callback;

    public override bool CanHandleBackButton() => false;

    protected override Component Build() => Column(0,
        Figure("cat-walking", 250, "walk"),
        WaitingWords.Make(PlainTerms.Loading, words => WhiteText(words, 52, Look.Normal.Outline))).Pad(80, 40).Tap(OnClicked);

    void OnClicked()
    {
        Run.Note("click on loading popup");
        var callback = onClick;
        onClick = null;
        callback?.Invoke();
    }
}
