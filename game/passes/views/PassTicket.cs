using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>
/// In the header of a pass's screen: a button that leads to the golden ticket, or, once the player has bought it, a note that says so. The
/// golden ticket opens the pass's premium track.
/// </summary>
/// <param name="openSeller">Opens the dialog that sells the ticket.</param>
sealed class PassTicket(Pass pass, Action openSeller) : View
{
    const float Width = 380, Height = 84;

    Component buyButton = null!, ownedNote = null!;

    protected override Component Build() => Layers(
        buyButton = Button(Row(10, Icon("golden-ticket", 92), Text(Words.GoldenTicket).OneLine()), openSeller, ButtonLook.Gold)
            .Pad(22, 0).Size(Width, Height).Named("ticket"),
        ownedNote = Row(14, Icon("golden-ticket", 96), Text(Words.Yours).Sized(40).OneLine().Grow(), Icon("icon-check", 64))
            .Pad(16, 0, 6, 4).Size(340, 72).On("capsule")).Size(Width, Height);

    /// <summary>Called when the player taps a locked gift: shakes the button that leads to the ticket.</summary>
    public void DrawAttention()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        buyButton.Object.StopMotion(complete: true);
        buyButton.Object.Punch(new(.14f, .14f, 0), .5, swings: 3);
    }

    protected override void LateFrame()
    {
        if (buyButton == null) return;  // not built yet
        buyButton.Object.Active = pass.NeedToBeConvert;
        ownedNote.Object.Active = pass.IsPremiumPurchased;
    }
}
