using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>Explains how the claw works, in three steps.</summary>
public sealed class LuckyClawInfoPopup : BasePopup
{
    public const string Path = "popups/lucky-claw-info";
    const double PopSeconds = .5;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.LuckyClaw.Shop, CloseSelf,
        Row(Theme.Gap, Steps().InTurn(step => step.GrowIn(PopSeconds).With(Ease.OutBounce), first: 0, apart: PopSeconds)),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360).Named("go on")).Wide(1360);

    static Component[] Steps() =>
    [
        Step("icon-claw", LocalizationTerms.Meta.Popup.LuckyClaw.Info1),
        Step("claw-ball-blue", LocalizationTerms.Meta.Popup.LuckyClaw.Info2),
        Step("claw-ball-gold", LocalizationTerms.Meta.Popup.LuckyClaw.Info3),
    ];

    static Component Step(string picture, string words) =>
        Layers(Column(Theme.Inner, Icon(picture, 170), Speech(words).Sized(34).Wide(340)).AtTop()).Inset().Wide(400).Fill();
}
