using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>
/// A card beside the heart dialog or the lose dialog that advertises the premium track of a running pass. It disappears when the track is
/// bought or the pass's time is up.
/// </summary>
sealed class PassCard(Pass pass, string picture, string text, Action openSeller) : View
{
    const float Width = 380;

    /// <summary>Advertises the additional hearts of the mini pass.</summary>
    /// <param name="openSeller">Opens the dialog that sells the track.</param>
    public static Component MiniSeasonHearts(Pass pass, Action openSeller) =>
        Make(pass, "pass-hearts", LocalizationTerms.Core.Popup.LevelLose.MiniSeasonHearts, openSeller);

    /// <summary>Advertises the gifts of the season pass.</summary>
    public static Component SeasonGifts(Pass pass, Action openSeller) =>
        Make(pass, "pass-chest-gold", LocalizationTerms.Core.Popup.LevelLose.SeasonGifts, openSeller);

    /// <summary>Advertises the additional hearts of the season pass.</summary>
    public static Component SeasonHearts(Pass pass, Action openSeller) =>
        Make(pass, "pass-hearts", LocalizationTerms.Core.Popup.LevelLose.SeasonHearts, openSeller);

    static Component Make(Pass pass, string picture, string text, Action openSeller) =>
        Layers(Part("pass card", new PassCard(pass, picture, text, openSeller))).Wide(Width);

    protected override Component Build() => Column(Theme.Inner,
            Layers(Icon(picture, 180), Icon("golden-ticket", 130).At(1, 1, 60, 20)),
            Caption(text),
            Button(LocalizationTerms.Meta.Pass.Unlock, openSeller, ButtonLook.Gold).Size(260, 92).Named("unlock"))
        .Pad(40, 44).On("panel-super").Wide(Width);

    protected override void Frame()
    {
        if (!pass.NeedToBeConvert) Object.Parent!.Active = false;  // the parent is the box that gives the card its width
    }
}
