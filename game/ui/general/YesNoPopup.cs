using SkiaSharp;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A question with two answers.</summary>
public sealed class YesNoPopup : MessagePopup
{
    public const string Path = "popups/yes-no";
    static readonly SKColor alarm = new(0xFFD9214E);

    string message = "", title = "", yes = "", no = "";
    bool isDangerous = true, hasToSayYes;
    YesNoMessageType type;
    Action? onYes, onNo;

    /// <param name="whenClosed">Closed without an answer.</param>
    public void SetConfig(string text, Action? whenYes, Action? whenNo, Action? whenClosed, bool isYesButtonDangerous,
        YesNoMessageType messageType, string yesText, string noText, string titleTextMessage)
    {
        (message, yes, no, title) = (text, yesText, noText, titleTextMessage);
        (onYes, onNo, OnClose) = (whenYes, whenNo, whenClosed);
        (isDangerous, type) = (isYesButtonDangerous, messageType);
        Rebuild();
    }

    /// <summary>Neither no nor the cross is offered.</summary>
    public void IsForcedToClickOnYes()
    {
        hasToSayYes = true;
        Rebuild();
    }

    public override bool CanHandleBackButton() => !hasToSayYes;

    protected override Component Build()
    {
        var (yesLook, noLook) = isDangerous ? (ButtonLook.Danger, ButtonLook.Primary) : (ButtonLook.Primary, ButtonLook.Danger);
        var agree = Button(yes, DoYesButtonJob, yesLook).AtLeast(270).Named("yes");
        var decline = hasToSayYes ? null : Button(no, DoNoButtonJob, noLook).AtLeast(270).Named("no");
        // As in all dialogs the red answer comes last.
        return Panel(Look.Normal, title, hasToSayYes ? null : CloseSelf,
            Message(message).Coloured(type == YesNoMessageType.Alert ? alarm : Theme.Ink),
            isDangerous ? Row(Theme.Gap, decline, agree) : Row(Theme.Gap, agree, decline));
    }

    public void DoYesButtonJob() => Answer(onYes);
    public void DoNoButtonJob() => Answer(onNo);

    void Answer(Action? callback)
    {
        OnClose = null;
        CloseNow();
        callback?.Invoke();
    }
}
