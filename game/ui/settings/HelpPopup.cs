using Wemble.Host;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Ui;

/// <summary>How the game is played, at one glance, and the way to the makers' page with more.</summary>
public sealed class HelpPopup : BasePopup
{
    public const string Path = "popups/help";
    const float PictureWidth = 190;

    /// <summary>To the makers' questions and answers.</summary>
    public Action ReadMore { get; set; } = () => { };

    protected override bool GivesWay => true;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.Setting.Question, Close,
        Column(Theme.Inner,
            Line(Row(-14, Icon("tile-red", 74), Icon("tile-red", 74), Icon("tile-red", 74)), LocalizationTerms.Meta.Popup.Help.Groups),
            Line(Icon("rocket", 84), LocalizationTerms.Meta.Loading.Rocket),
            Line(Icon("bomb", 84), LocalizationTerms.Meta.Loading.Bomb),
            Line(Icon("pinwheel-neutral", 84), LocalizationTerms.Meta.Loading.Pinwheel),
            Line(Icon("heart", 84), LocalizationTerms.Meta.Popup.Help.Hearts)),
        Button(LocalizationTerms.Meta.Popup.Setting.News.VisitNewsUrl, () => ReadMore(), ButtonLook.Secondary).AtLeast(300).Named("more")).Wide(1040);

    static Component Line(Component picture, string words) =>
        Row(24, Layers(picture).Wide(PictureWidth), Speech(words).Sized(36).To(Side.Start).Grow()).Inset().Size(932, 102);
}
