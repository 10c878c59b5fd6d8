using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Events;

/// <summary>How the claw works, in three columns that pop in.</summary>
public sealed class LuckyClawInfoPopup : BasePopup
{
    public const string Path = "popups/lucky-claw-info";
    const double PopSeconds = .5;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.LuckyClaw.Shop, CloseSelf,
        Row(Theme.Gap,
            Step(0, "icon-claw", LocalizationTerms.Meta.Popup.LuckyClaw.Info1),
            Step(1, "claw-ball-blue", LocalizationTerms.Meta.Popup.LuckyClaw.Info2),
            Step(2, "claw-ball-gold", LocalizationTerms.Meta.Popup.LuckyClaw.Info3)),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(360)).Wide(1360);

    static Component Step(int index, string picture, string words)
    {
        var step = Layers(Column(Theme.Inner, Icon(picture, 170), Speech(words).Sized(34).Wide(340)).Down(0)).Inset().Wide(400).Fill();
        step.GrowIn(PopSeconds, after: PopSeconds * index).With(Ease.OutBounce);
        return step;
    }
}
