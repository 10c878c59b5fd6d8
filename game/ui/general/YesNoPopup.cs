using SkiaSharp;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>A question that the player answers with one of two buttons.</summary>
public sealed class YesNoPopup : MessagePopup
{
    public const string Path = "popups/yes-no";

    string message = "", title = "", yes = "", no = "";
    bool isYesDangerous = true, hasToSayYes;
    YesNoMessageType type;
    Action? onYes, onNo;

    /// <param name="whenClosed">Called if the player closes the dialog without an answer.</param>
    /// <param name="isYesButtonDangerous">Whether "yes" is the red button. If not, "no" is red.</param>
    public void SetConfig(string text, Action? whenYes, Action? whenNo, Action? whenClosed, bool isYesButtonDangerous,
        YesNoMessageType messageType, string yesText, string noText, string titleTextMessage)
    {
        title = titleTextMessage;
        message = text;
        yes = yesText;
        no = noText;
        onYes = whenYes;
        onNo = whenNo;
        OnClose = whenClosed;
        isYesDangerous = isYesButtonDangerous;
        type = messageType;
        if (isYesDangerous) IgnoreTapsLonger();
        Rebuild();
    }

    /// <summary>Removes the "no" button and the close button.</summary>
    public void IsForcedToClickOnYes()
    {
        hasToSayYes = true;
        Rebuild();
    }

    public override bool CanHandleBackButton() => !hasToSayYes;

    protected override Component Build()
    {
        var (yesLook, noLook) = isYesDangerous ? (ButtonLook.Danger, ButtonLook.Primary) : (ButtonLook.Primary, ButtonLook.Danger);
        var agree = Button(yes, DoYesButtonJob, yesLook).AtLeast(270).Named("yes");
        var decline = hasToSayYes ? null : Button(no, DoNoButtonJob, noLook).AtLeast(270).Named("no");
        // The red button comes last, as in all dialogs.
        return Panel(Look.Normal, title, hasToSayYes ? null : CloseSelf,
            Message(message).Coloured(type == YesNoMessageType.Alert ? SKColors.Red : Theme.Ink),
            isYesDangerous ? Row(Theme.Gap, decline, agree) : Row(Theme.Gap, agree, decline));
    }

    public void DoYesButtonJob() => Answer(onYes);
    public void DoNoButtonJob() => Answer(onNo);

    /// <summary>Closes the dialog and then calls back. <c>OnClose</c> isn't called, because the player has answered.</summary>
    void Answer(Action? callback)
    {
        OnClose = null;
        CloseNow();
        callback?.Invoke();
    }
}
