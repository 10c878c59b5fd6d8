using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Lets the player choose how the areas of the map are loaded: one after the other, or when they come into view.</summary>
public sealed class SettingQualityPopup : BasePopup
{
    public const string Path = "popups/setting-quality";

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Quality, Close,
        Choice(
            LocalizationTerms.Meta.Popup.Setting.QualityBeauty, LocalizationTerms.Meta.Popup.Setting.QualityBeautyText, loadsInOrder: true),
        Choice(
            LocalizationTerms.Meta.Popup.Setting.QualitySpeed, LocalizationTerms.Meta.Popup.Setting.QualitySpeedText, loadsInOrder: false))
        .Wide(1060);

    Component Choice(string name, string explanation, bool loadsInOrder)
    {
        bool isChosen = MapDecompositionPref.IsMapDecompositionOrderBased == loadsInOrder;
        return Row(24,
            Column(6,
                Text(name).Sized(42).To(Side.Start),
                Speech(explanation).Sized(32).Coloured(Theme.SoftInk).To(Side.Start)).Wide(680),
            Space().Grow(),
            Toggle(isChosen, _ => Choose(loadsInOrder)).Named(loadsInOrder ? "order" : "view")).Inset().Wide(940);
    }

    void Choose(bool loadsInOrder)
    {
        MapDecompositionPref.IsMapDecompositionOrderBased = loadsInOrder;
        Rebuild();
    }
}
