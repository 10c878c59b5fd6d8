using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>Explains how the game is played. Shown if there are no help pages on the web.</summary>
public sealed class HelpPopup : BasePopup
{
    public const string Path = "popups/help";
    const float PictureWidth = 190;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Question, Close,
        Column(10,
            Line(Row(-14, Icon("tile-red", 74), Icon("tile-red", 74), Icon("tile-red", 74)), LocalizationTerms.Meta.Popup.Help.Groups),
            Speech(LocalizationTerms.Meta.Popup.Help.Specials).Sized(32).OneLine(),
            Line(Icon("rocket", 84), LocalizationTerms.Meta.Loading.Rocket),
            Line(Icon("bomb", 84), LocalizationTerms.Meta.Loading.Bomb),
            Line(Icon("pinwheel-neutral", 84), LocalizationTerms.Meta.Loading.Pinwheel),
            Line(Icon("heart", 84), LocalizationTerms.Meta.Popup.Help.Hearts),
            Line(Icon("star", 84), LocalizationTerms.Meta.Popup.Help.Stars))).Wide(1408);

    static Component Line(Component picture, string text) => Row(24,
        Layers(picture).Wide(PictureWidth),
        Speech(text).Sized(34).OneLine().To(Side.Start).Grow()).Inset().Pad(20, 6).Size(1300, 90);
}
