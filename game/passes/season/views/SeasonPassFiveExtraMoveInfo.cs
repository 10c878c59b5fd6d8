using Wemble.Ui;
using static Wemble.Ui.Kit;
using Words = LocalizationTerms.Meta.Pass;

namespace Wemble.Passes;

/// <summary>Explains the card for five more moves.</summary>
public sealed class SeasonPassFiveExtraMoveInfo : BasePopup
{
    public const string Path = "popups/season-pass-five-moves";

    protected override Component Build() => Panel(Look.Super, Words.FiveMoves.Title, CloseSelf,
        PassCell.FiveMoves(240),
        Speech(Words.FiveMoves.Info),
        Button(LocalizationTerms.General.Utils.Ok, CloseSelf).AtLeast(300).Named("go on")).Wide(860);
}
