using System.Text.RegularExpressions;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Gifts;

/// <summary>Explains the piggy bank in four pictures.</summary>
public sealed class PiggyBankInfoPopup : BasePopup
{
    public const string Path = "popups/piggy-bank-info";

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Meta.Popup.PiggyBank.Info.Title, CloseSelf,
        Row(Theme.Inner,
            Step("pot-some", LocalizationTerms.Meta.Popup.PiggyBank.Info.WinLevel),
            Step("pot-ready", LocalizationTerms.Meta.Popup.PiggyBank.Info.Coin),
            Step("pot-full", LocalizationTerms.Meta.Popup.PiggyBank.Info.Bag),
            Step("pot-empty", LocalizationTerms.Meta.Popup.PiggyBank.Info.PassLevel)),
        Speech(Description()).Sized(40),
        Speech(LocalizationTerms.Meta.Popup.PiggyBank.Info.Countdown).Sized(32).Coloured(Theme.SoftInk),
        Button(LocalizationTerms.Meta.Popup.PiggyBank.Info.Skip, CloseSelf).AtLeast(300).Named("go on")).Wide(1300);

    static Component Step(string picture, string words) => StepCard(Icon(picture, 210), Text(words).Sized(32).Size(240, 84), 276);

    /// <summary>
    /// The text contains the coins of the first size, 7500 and 15000. Replace both numbers in one step by those of the current size: the
    /// first one may become 15000, and must not be replaced again.
    /// </summary>
    static string Description()
    {
        var step = PiggyBankLogic.SelectPiggyStepModel();
        return Regex.Replace(LocalizationTerms.Meta.Popup.PiggyBank.Info.Description, "7500|15000", NumberOfThisSize);

        string NumberOfThisSize(Match match) => Digits(match.Value == "7500" ? step.MidCoin : step.FullCoin);
    }
}
