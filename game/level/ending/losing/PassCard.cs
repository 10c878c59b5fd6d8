using Wemble.Foundation;
using Wemble.Host;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Level;

/// <summary>Beside the dialog of a player who begins to give up: what the paid track of a running pass would bring.</summary>
static class PassCard
{
    const float Width = 380;

    /// <summary>The short pass goes first. Null: no pass has anything to offer.</summary>
    public static Component? Make() =>
        MainContainer.MiniSeasonPassContainer.NeedToBeConvert ? Lay("heart", LocalizationTerms.Core.Popup.LevelLose.MiniSeasonHearts)
        : !MainContainer.SeasonPassContainer.NeedToBeConvert ? null
        : MainContainer.MetaInventory.Heart > 1 ? Lay("gift-yellow-3", LocalizationTerms.Core.Popup.LevelLose.SeasonGifts)
        : SeasonHearts();

    /// <summary>The dialog of the hearts shows this one too.</summary>
    public static Component SeasonHearts() => Lay("heart", LocalizationTerms.Core.Popup.LevelLose.SeasonHearts);

    static Component Lay(string picture, string words) =>
        Column(Theme.Inner, Layers(Icon(picture, 170), Icon("gift-code", 96).At(1, 1, 40, 16)), Caption(words))
            .Pad(40, 44).On(Run.Current.Get<Pictures>().Of("panel")).Wide(Width);
}
