using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>Explains the mini pass: won levels give medals, and medals lead to gifts.</summary>
public sealed class MiniSeasonPassInfoPopup : BasePopup
{
    public const string Path = "popups/mini-pass-info";

    protected override Component Build() =>
        SeasonPassInfo.Page("mini-medal", "mini-chest", LocalizationTerms.Meta.MiniPass.Kept, CloseSelf);
}
