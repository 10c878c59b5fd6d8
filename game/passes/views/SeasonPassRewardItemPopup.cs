using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// Announces a gift that isn't part of the stock: a portrait, a higher maximum of hearts, a card for five more moves, a golden ticket.
/// </summary>
public sealed class SeasonPassRewardItemPopup : BasePopup
{
    public const string Path = "popups/pass-reward-item";

    Func<Component> makePicture = () => Space();
    string text = "";

    /// <param name="onClosed">Called when the player has closed the dialog.</param>
    public static void Show(Func<Component> makePicture, string text, Action? onClosed = null)
    {
        var popup = MainContainer.PopupManager.ShowDialog<SeasonPassRewardItemPopup>(Path);
        popup.makePicture = makePicture;
        popup.text = text;
        popup.OnClose = onClosed;
    }

    protected override void Started() => Object.StartBurst("confetti");

    protected override Component Build() => Column(Theme.Gap,
            Layers(Rays(520).At(.5f, .5f), makePicture()).Size(320, 320),
            Text(text).Sized(Theme.Heading),
            Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"))
        .Pad(70, 60).Wide(776).On("panel").Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));
}
