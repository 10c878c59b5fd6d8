using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>
/// Makes lists of players or teams. There are only as many <see cref="ClanRow"/>s as are visible. They are reused while the list scrolls.
/// </summary>
static class ClanList
{
    public const float RowHeight = 102, TeamRowHeight = 124;

    const float RowGap = 6;

    /// <param name="getItems">Returns the list as it is now.</param>
    /// <param name="makeRowContent">Makes the content of a row from an entry and its index.</param>
    public static Component Make<T>(ClanContentRefresher refresher, Func<IReadOnlyList<T>?> getItems,
        Func<T, int, ClanRowContent> makeRowContent, float height = ClanParts.ListHeight, float rowHeight = RowHeight,
        string? emptyText = null)
    {
        var rows = Rows<ClanRowContent>([], rowHeight + RowGap, () =>
        {
            var row = new ClanRow(rowHeight);
            var rowWithGapBelow = Layers(row.Part.AtTop());
            return new(rowWithGapBelow, row.Show);
        }).Size(ClanParts.MainWidth, height);
        return new ClanContentController<T>(refresher, getItems, entries => rows.Replace(entries.Select(makeRowContent)))
            .Around(rows, emptyText ?? LocalizationTerms.Clan.Tabs.Leaderboard.NoContentToShowText).Size(ClanParts.MainWidth, height);
    }

    /// <summary>The line above a list, with a refresh button, a title and the names of the columns.</summary>
    public static Component Head(ClanContentRefresher refresher, string title, params string[] columns) => Row(Theme.Inner,
        RefreshButton(refresher, 70),
        Heading(title).Sized(40).To(Side.Start).Grow(),
        Row(ClanRow.CellGap, Each(columns, column => Layers(Caption(column).Sized(Theme.Small).OneLine()).Wide(ClanRow.CellWidth)))
            .AtBottom())
        .Pad(0, 0, ClanRow.EndPad, 0).Size(ClanParts.MainWidth, ClanParts.ListHeadHeight);

    public static Component MembersHead(ClanContentRefresher refresher) => Head(refresher,
        LocalizationTerms.Clan.Tabs.JoinTeam.TeamInfo.Members, LocalizationTerms.Clan.Tabs.AboutMyTeam.HelpPoint,
        LocalizationTerms.Clan.Tabs.Leaderboard.LevelTitle);

    public static Button RefreshButton(ClanContentRefresher refresher, float size) =>
        IconButton("icon-retry", refresher.TryRefreshContent, size: size).Named("refresh");
}
