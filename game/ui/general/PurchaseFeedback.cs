using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>
/// Tells the player that something succeeded or failed, such as a purchase. The code that opens it decides what its button does.
/// </summary>
public sealed class PurchaseFeedback : MessagePopup
{
    public const string Path = "popups/feedback", Success = "icon-check", Failure = "mishap";

    string icon = Success, text = "";
    int iconScale = 1;

    public Action? OnButtonClicked { get; set; }

    /// <summary>Called before the dialog closes.</summary>
    public Action? OnCloseClicked { get; set; }

    /// <summary>Called after the dialog has closed.</summary>
    public Action? OnAfterCloseClicked { get; set; }

    public static void ShowFailure(string words) => Show(Failure, words);

    /// <summary>Shows a message whose button only closes it.</summary>
    /// <param name="closed">Called when the player has closed the message, with either button.</param>
    public static PurchaseFeedback Show(string pictureName, string words, Action? closed = null)
    {
        var feedback = MainContainer.PopupManager.ShowDialog<PurchaseFeedback>(Path);
        feedback.Config(pictureName, words);
        feedback.OnButtonClicked = feedback.CloseSelf;
        feedback.OnAfterCloseClicked = closed;
        return feedback;
    }

    /// <param name="pictureName">
    /// The picture above the text, for example <see cref="Success"/>. With <see cref="Failure"/>, the dialog looks like other errors.
    /// </param>
    public void Config(string pictureName, string words)
    {
        icon = pictureName;
        text = words;
        iconScale = 1;
        Rebuild();
    }

    public void ScaleIcon(int factor)
    {
        iconScale = factor;
        Rebuild();
    }

    protected override Component Build() => icon == Failure ? ErrorPanel(Message(text), OnClicked, CloseSelf) : SuccessPanel();

    void OnClicked() => OnButtonClicked?.Invoke();

    Component SuccessPanel() => Column(Theme.Gap,
        Icon(icon, 140 * iconScale),
        Message(text),
        Button(LocalizationTerms.General.Utils.Ok, OnClicked).AtLeast(300).Named("go on"))
        .Pad(70, 60).On("panel").Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));

    /// <summary>Closes the dialog without an animation.</summary>
    public override void CloseSelf()
    {
        OnCloseClicked?.Invoke();
        CloseAtOnce();
        OnAfterCloseClicked?.Invoke();
        PlayCloseSFX();
    }
}
