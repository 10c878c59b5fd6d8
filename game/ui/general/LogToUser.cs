using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A message of the video offers: with a button to confirm, or closed by its cross or a tap beside it.</summary>
public sealed class LogToUser : MessagePopup
{
    public const string Path = "popups/log";
    const double DotSeconds = .5;

    string description = "";
    bool hasConfirmButton = true;
    Routine? loading;
    Label? label;

    public void Init(string desc, bool showConfirmButton, Action? whenFinished)
    {
        (description, hasConfirmButton, OnClose) = (desc, showConfirmButton, whenFinished);
        Rebuild();
    }

    protected override Component Build()
    {
        label = Message(description);
        if (hasConfirmButton) return ErrorPanel(label, Confirm, close: null);
        var panel = Column(Theme.Gap, Icon("video", 150), label).Pad(70, 60).On("panel");
        panel.Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));
        // The second click of a double click would end the wait that the first has begun.
        if (loading != null) return panel;
        return Layers(Space().Fill().Tap(CloseSelf).Named("beside"), panel.Tap(() => { })).Fill();
    }

    public void Confirm()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        CloseSelf();
    }

    /// <summary>Dots follow the text until <see cref="DisableLoading"/>.</summary>
    public void EnableLoading(string text) => loading = Begin(ShowDots(text));
    public void DisableLoading() => loading?.Stop();

    IEnumerator<Wait> ShowDots(string text)
    {
        yield return Wait.Seconds(DotSeconds);
        for (int dots = 1; ; dots = (dots + 1) % 4)
        {
            description = text + string.Concat(Enumerable.Repeat(" .", dots)) + (dots > 0 ? " " : "");
            if (label != null) label.Text = description;
            yield return Wait.Seconds(DotSeconds);
        }
    }
}
