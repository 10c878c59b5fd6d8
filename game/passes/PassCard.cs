using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Passes;

/// <summary>Beside the dialog of a player who begins to give up: what the paid track of a running pass would bring.</summary>
static class PassCard
{
    const float Width = 380;

    public static Component MiniSeasonHearts() => Lay("heart", LocalizationTerms.Core.Popup.LevelLose.MiniSeasonHearts);
    public static Component SeasonGifts() => Lay("gift-yellow-3", LocalizationTerms.Core.Popup.LevelLose.SeasonGifts);

    /// <summary>The dialog of the hearts shows this one too.</summary>
    public static Component SeasonHearts() => Lay("heart", LocalizationTerms.Core.Popup.LevelLose.SeasonHearts);

    static Component Lay(string picture, string words) =>
        Column(Theme.Inner, Layers(Icon(picture, 170), Icon("gift-code", 96).At(1, 1, 40, 16)), Caption(words))
            .Pad(40, 44).On(Run.Current.Get<Pictures>().Of("panel")).Wide(Width);
}
