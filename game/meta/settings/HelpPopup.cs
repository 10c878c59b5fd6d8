using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Meta;

/// <summary>How the game is played, at one glance, and the way to the makers' page with more.</summary>
public sealed class HelpPopup : BasePopup
{
    public const string Path = "popups/help";
    const float PictureWidth = 190;

    /// <summary>To the makers' questions and answers; null: there are none.</summary>
    public Action? ReadMore { get; set; }

    protected override bool HidesUnderOtherDialogs => true;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Question, Close,
        Column(10,
            Line(Row(-14, Icon("tile-red", 74), Icon("tile-red", 74), Icon("tile-red", 74)), LocalizationTerms.Meta.Popup.Help.Groups),
            Speech(LocalizationTerms.Meta.Popup.Help.Specials).Sized(32).OneLine(),
            Line(Icon("rocket", 84), LocalizationTerms.Meta.Loading.Rocket),
            Line(Icon("bomb", 84), LocalizationTerms.Meta.Loading.Bomb),
            Line(Icon("pinwheel-neutral", 84), LocalizationTerms.Meta.Loading.Pinwheel),
            Line(Icon("heart", 84), LocalizationTerms.Meta.Popup.Help.Hearts),
            Line(Icon("star", 84), LocalizationTerms.Meta.Popup.Help.Stars)),
        ReadMore == null ? null : Button(LocalizationTerms.Meta.Popup.Setting.News.VisitNewsUrl, ReadMore, ButtonLook.Secondary).Size(360, 96).Named("more")).Wide(1408);

    static Component Line(Component picture, string words) =>
        Row(24, Layers(picture).Wide(PictureWidth), Speech(words).Sized(34).OneLine().To(Side.Start).Grow()).Inset().Pad(20, 6).Size(1300, 90);
}
