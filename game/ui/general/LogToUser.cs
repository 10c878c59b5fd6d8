using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A message about a video advert, for example that the game is loading it. It has either a confirm or a close button.</summary>
public sealed class LogToUser : MessagePopup
{
    public const string Path = "popups/log";
    const double DotSeconds = .5;

    string description = "";
    bool hasConfirmButton = true;
    Routine? dotAnimation;
    Label? label;

    public void Init(string desc, bool showConfirmButton, Action? whenFinished)
    {
        description = desc;
        hasConfirmButton = showConfirmButton;
        OnClose = whenFinished;
        Rebuild();
    }

    protected override Component Build()
    {
        label = Message(description);
        if (hasConfirmButton) return ErrorPanel(label, Confirm, close: null);
        var panel = Column(Theme.Gap, Icon("video", 150), label).Pad(70, 60).On("panel");
        panel.Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));
        // While a video is being loaded, a tap beside the message doesn't close it: the second click of a double click would cancel the
        // video.
        if (dotAnimation != null) return panel;
        return Layers(Space().Fill().Tap(CloseSelf).Named("beside"), panel.Tap(() => { })).Fill();
    }

    public void Confirm()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        CloseSelf();
    }

    /// <summary>Shows a text with moving dots at its end, until <see cref="DisableLoading"/> is called.</summary>
    public void EnableLoading(string text) => dotAnimation = Begin(AnimateDots(text));
    public void DisableLoading() => dotAnimation?.Stop();

    IEnumerator<Wait> AnimateDots(string text)
    {
        yield return Wait.Seconds(DotSeconds);
        string[] endings = ["", " . ", " . . ", " . . . "];
        int dotCount = 1;
        while (true)
        {
            description = text + endings[dotCount];
            if (label != null) label.Text = description;
            yield return Wait.Seconds(DotSeconds);
            dotCount = (dotCount + 1) % endings.Length;
        }
    }
}
