using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Explains what teams are, for players who can't join one yet.</summary>
sealed class AboutTeamTab(string text) : View
{
    protected override Component Build() =>
        ClanParts.PlainPage(Column(Theme.Gap * 2, ClanParts.Explanations(ClanParts.MainWidth - 80)),
            Icon("tea-for-two"), Speech(text).Sized(38).Wide(ClanParts.SideWidth));
}
