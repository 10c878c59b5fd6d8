using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Beside the dialog of the hearts or of a loss: what the paid track of a running pass would bring. It goes once that is bought.</summary>
sealed class PassCard(Pass pass, string picture, string words, Action open) : View
{
    const float Width = 380;

    /// <param name="open">Opens the dialog that sells the track.</param>
    public static Component MiniSeasonHearts(Pass pass, Action open) => Make(pass, "pass-hearts", LocalizationTerms.Core.Popup.LevelLose.MiniSeasonHearts, open);
    public static Component SeasonGifts(Pass pass, Action open) => Make(pass, "pass-chest-gold", LocalizationTerms.Core.Popup.LevelLose.SeasonGifts, open);
    public static Component SeasonHearts(Pass pass, Action open) => Make(pass, "pass-hearts", LocalizationTerms.Core.Popup.LevelLose.SeasonHearts, open);

    static Component Make(Pass pass, string picture, string words, Action open) => Layers(Part("pass card", new PassCard(pass, picture, words, open))).Wide(Width);

    protected override Component Build() => Column(Theme.Inner,
            Layers(Icon(picture, 180), Icon("golden-ticket", 130).At(1, 1, 60, 20)),
            Caption(words),
            Button(LocalizationTerms.Meta.Pass.Unlock, open, ButtonLook.Gold).Size(260, 92).Named("unlock"))
        .Pad(40, 44).On("panel-super").Wide(Width);

    protected override void Frame()
    {
        if (!pass.NeedToBeConvert) Object.Parent!.Active = false;
    }
}
