using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>At the head of a pass's screen: the way to its golden ticket while that is sold, or the word that it is owned.</summary>
sealed class PassTicket(Pass pass, Action open) : View
{
    const float Width = 380, Height = 84;

    Component offer = null!, owned = null!;

    protected override Component Build() => Layers(
        offer = Button(Row(10, Icon("golden-ticket", 92), Text(Words.GoldenTicket).OneLine()), open, ButtonLook.Gold).Pad(22, 0).Size(Width, Height).Named("ticket"),
        owned = Row(14, Icon("golden-ticket", 96), Text(Words.Yours).Sized(40).OneLine().Grow(), Icon("icon-check", 64))
            .Pad(16, 0, 6, 4).Size(340, 72).On("capsule")).Size(Width, Height);

    /// <summary>The answer to a tap on a locked gift.</summary>
    public void DrawAttention()
    {
        PlindoAudio.Play(AudioLibrary.BUTTON_NORMAL);
        offer.Object.StopMotion(complete: true);
        offer.Object.Punch(new(.14f, .14f, 0), .5, swings: 3);
    }

    protected override void LateFrame()
    {
        if (offer != null) (offer.Object.Active, owned.Object.Active) = (pass.NeedToBeConvert, pass.IsPremiumPurchased);
    }
}
