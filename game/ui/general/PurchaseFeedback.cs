using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>Says that something went well, or didn't. The one who opens it decides what its button does.</summary>
public sealed class PurchaseFeedback : MessagePopup
{
    public const string Path = "popups/feedback", Success = "icon-check", Failure = "mishap";

    string icon = Success, text = "";
    int iconScale = 1;

    public Action? OnButtonClicked { get; set; }
    public Action? OnCloseClicked { get; set; }
    public Action? OnAfterCloseClicked { get; set; }

    public static void ShowFailure(string words) => Show(Failure, words);

    /// <summary>Its button only closes it.</summary>
    /// <param name="closed">However that came.</param>
    public static PurchaseFeedback Show(string pictureName, string words, Action? closed = null)
    {
        var feedback = MainContainer.PopupManager.ShowDialog<PurchaseFeedback>(Path);
        feedback.Config(pictureName, words);
        (feedback.OnButtonClicked, feedback.OnAfterCloseClicked) = (feedback.CloseSelf, closed);
        return feedback;
    }

    /// <param name="pictureName">Such as <see cref="Success"/> or <see cref="Failure"/>.</param>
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

    protected override Component Build() => icon == Failure ? ErrorPanel(Message(text), Clicked, CloseSelf) : GoodNews();

    void Clicked() => OnButtonClicked?.Invoke();

    Component GoodNews() => Column(Theme.Gap,
        Icon(icon, 140 * iconScale),
        Message(text),
        Button(LocalizationTerms.General.Utils.Ok, Clicked).AtLeast(300).Named("go on"))
        .Pad(70, 60).On("panel").Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));

    /// <summary>At once, without animation.</summary>
    public override void CloseSelf()
    {
        OnCloseClicked?.Invoke();
        CloseNow();
        OnAfterCloseClicked?.Invoke();
        PlayCloseSFX();
    }
}
