using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A page that only says what teams are.</summary>
sealed class AboutTeamTab(string words) : View
{
    protected override Component Build() =>
        ClanParts.PlainPage(Column(Theme.Gap * 2, ClanParts.Steps(ClanParts.MainWidth - 80)), Icon("tea-for-two"), Speech(words).Sized(38).Wide(ClanParts.SideWidth));
}
