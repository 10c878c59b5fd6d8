using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Explains what teams are good for, in pictures that appear one after another.</summary>
sealed class ClanInfoPopup : ClanPopup
{
    public const string Path = "popups/clan-info";

    const double EntranceSeconds = .4;

    protected override Component Build() => Panel(Look.Normal, LocalizationTerms.Clan.Title, Close,
        Column(Theme.Inner, ClanParts.Explanations(900)
            .InTurn(step => step.GrowIn(EntranceSeconds).With(Ease.OutBounce), first: 0, apart: EntranceSeconds)),
        Button(LocalizationTerms.Clan.Tabs.Confirm, Close).AtLeast(300).Named("go on")).Wide(1010);
}
