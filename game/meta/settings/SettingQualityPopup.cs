using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>How the map's parts are loaded: in their order, or as they come into view. One of the two is always chosen.</summary>
public sealed class SettingQualityPopup : BasePopup
{
    public const string Path = "popups/setting-quality";

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Quality, Close,
        Choice(LocalizationTerms.Meta.Popup.Setting.QualityBeauty, LocalizationTerms.Meta.Popup.Setting.QualityBeautyText, orderBased: true),
        Choice(LocalizationTerms.Meta.Popup.Setting.QualitySpeed, LocalizationTerms.Meta.Popup.Setting.QualitySpeedText, orderBased: false)).Wide(1060);

    Component Choice(string name, string words, bool orderBased) => Row(24,
        Column(6, Text(name).Sized(42).To(Side.Start), Speech(words).Sized(32).Coloured(Theme.SoftInk).To(Side.Start)).Wide(680),
        Space().Grow(),
        Toggle(MapDecompositionPref.IsMapDecompositionOrderBased == orderBased, _ => Choose(orderBased)).Named(orderBased ? "order" : "view")).Inset().Wide(940);

    void Choose(bool orderBased)
    {
        MapDecompositionPref.IsMapDecompositionOrderBased = orderBased;
        Rebuild();
    }
}
