using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Announces one thing that is no stock: a portrait, more hearts, a card of five moves.</summary>
public sealed class SeasonPassRewardItemPopup : BasePopup
{
    public const string Path = "popups/pass-reward-item";

    Func<Component> picture = () => Space();
    string words = "";

    /// <param name="then">However it is closed.</param>
    public static void Show(Func<Component> picture, string words, Action? then = null)
    {
        var popup = MainContainer.PopupManager.ShowDialog<SeasonPassRewardItemPopup>(Path);
        (popup.picture, popup.words, popup.OnClose) = (picture, words, then);
    }

    protected override void Started() => Object.Throw("confetti");

    protected override Component Build() => Column(Theme.Gap,
            Layers(Rays(520).At(.5f, .5f), picture()).Size(320, 320),
            Text(words).Sized(Theme.Heading),
            Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on"))
        .Pad(70, 60).Wide(776).On("panel").Holding(CloseButton(CloseSelf).At(1, 0, 30, -30));
}
