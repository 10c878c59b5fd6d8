using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Introduces a new booster or tool. Only its button gives the gift; until then it comes back.</summary>
public sealed class BoosterUnlockPopup : MessagePopup
{
    public const string Path = "popups/booster-unlock";

    internal BoosterUnlock Unlock { get; set; } = BoosterUnlock.All[0];

    /// <summary>The gift was taken.</summary>
    public Action OnButtonClicked { get; set; } = () => { };

    public override bool CanHandleBackButton() => false;

    protected override Component Build()
    {
        var (name, words) = Unlock.Texts;
        return Panel(Look.Normal, Unlock.Title, close: null,
            Gift(),
            Text(name).Sized(Theme.Title).OneLine(),
            Message(words),
            Button(LocalizationTerms.General.Utils.Ok, Clicked).AtLeast(360).Named("take"));
    }

    Component Gift()
    {
        var thing = Icon(Unlock.Picture, 240);
        thing.Slide(new(0, -14), 1.2).With(Ease.InOutSine).Loop(-1, yoyo: true);
        var count = WhiteText($"×{Digits(BoosterUnlock.Gift)}", 84, ButtonLook.Gold.Outline).At(.5f, 1, 160, -30);
        return Layers(SlotAdvice.Rays(600), thing, count).Size(TextWidth, 320);
    }

    protected override void Started()
    {
        PlindoAudio.Play(AudioLibrary.GIFT_BOX);
        Inside.Throw("confetti");
    }

    public void Clicked()
    {
        if (IsClosing) return;
        OnClose += OnButtonClicked;
        CloseSelf();
    }
}
