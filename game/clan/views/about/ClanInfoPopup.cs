using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What teams are good for: its pictures bounce in, one after another.</summary>
sealed class ClanInfoPopup : ClanPopup
{
    public const string Path = "popups/clan-info";

    const double EntranceSeconds = .4;

    protected override Component Build()
    {
        var steps = ClanParts.Steps(900);
        foreach (var (i, step) in steps.Index()) step.GrowIn(EntranceSeconds, after: i * EntranceSeconds).With(Ease.OutBounce);
        return Panel(Look.Normal, LocalizationTerms.Clan.Title, Close, Column(Theme.Inner, steps), Button(LocalizationTerms.Clan.Tabs.Confirm, Close).AtLeast(300).Named("go on")).Wide(1010);
    }
}
