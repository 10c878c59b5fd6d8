using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>Lists of <see cref="ClanRow"/>s: only as many rows are made as are seen.</summary>
static class ClanList
{
    public const float RowHeight = 102, TeamRowHeight = 124;

    const float RowGap = 6;

    public static Component Make<T>(ClanContentRefresher refresher, Func<IReadOnlyList<T>?> model, Func<T, int, ClanLine> line,
        float height = ClanParts.ListHeight, float rowHeight = RowHeight, string? emptyWords = null)
    {
        var rows = Rows<ClanLine>([], rowHeight + RowGap, () =>
        {
            var row = new ClanRow(rowHeight);
            return new(row.Part, row.Show);
        }).Size(ClanParts.MainWidth, height);
        return new ClanContentController<T>(refresher, model, items => rows.Replace(items.Select(line)))
            .Around(rows, emptyWords ?? LocalizationTerms.Clan.Tabs.Leaderboard.NoContentToShowText).Size(ClanParts.MainWidth, height);
    }

    /// <summary>The line above a list: its refresh button, its title and the names of its columns.</summary>
    public static Component Head(ClanContentRefresher refresher, string title, params string[] columns) => Row(Theme.Inner,
        RefreshButton(refresher, 70),
        Heading(title).Sized(40).To(Side.Start).Grow(),
        Row(ClanRow.CellGap, Each(columns, column => Layers(Caption(column).Sized(Theme.Small).OneLine()).Wide(ClanRow.CellWidth))).Down())
        .Pad(0, 0, ClanRow.EndPad, 0).Size(ClanParts.MainWidth, ClanParts.HeadHeight);

    public static Component MembersHead(ClanContentRefresher refresher) => Head(refresher,
        LocalizationTerms.Clan.Tabs.JoinTeam.TeamInfo.Members, LocalizationTerms.Clan.Tabs.AboutMyTeam.HelpPoint, LocalizationTerms.Clan.Tabs.Leaderboard.LevelTitle);

    public static Button RefreshButton(ClanContentRefresher refresher, float size) => IconButton("icon-retry", refresher.TryRefreshContent, size: size).Named("refresh");
}
