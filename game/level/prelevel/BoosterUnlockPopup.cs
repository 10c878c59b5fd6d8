using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>
/// Introduces a new booster or tool and gives some of it to the player. If the game ends before the player has tapped the button, the
/// dialog is shown again next time.
/// </summary>
public sealed class BoosterUnlockPopup : MessagePopup
{
    public const string Path = "popups/booster-unlock";

    internal BoosterUnlock Unlock { get; set; } = BoosterUnlock.All[0];

    /// <summary>Called when the player has tapped the button and the dialog is closed.</summary>
    public Action OnButtonClicked { get; set; } = () => { };

    public override bool CanHandleBackButton() => false;

    protected override Component Build()
    {
        var (name, description) = Unlock.Texts;
        return Panel(Look.Normal, Unlock.Title, close: null,
            Gift(),
            Text(name).Sized(Theme.Title).OneLine(),
            Message(description),
            Button(LocalizationTerms.General.Utils.Ok, Clicked).AtLeast(360).Named("take"));
    }

    Component Gift()
    {
        var icon = Icon(Unlock.Picture, 240);
        icon.Slide(new(0, -14), 1.2).With(Ease.InOutSine).Loop(-1, yoyo: true);
        var count = WhiteText(Times(BoosterUnlock.GiftCount), 84, ButtonLook.Gold.Outline).At(.5f, 1, 160, -30);
        return Layers(SlotAdvice.Rays(600), icon, count).Size(TextWidth, 320);
    }

    protected override void Started()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        Inside.StartBurst("confetti");
    }

    public void Clicked()
    {
        if (IsClosing) return;
        OnClose += OnButtonClicked;
        CloseSelf();
    }
}
