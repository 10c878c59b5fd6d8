using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A row in the lists of players and teams. While the list scrolls, the same row shows one player or team after another.</summary>
sealed class ClanRow
{
    public const float CellWidth = 186, CellGap = 10, EndPad = 24;

    const float ArrowSize = 72;

    readonly RankPlate rank = RankPlate.Make();
    readonly Portrait avatar = Portrait.Make(84);
    readonly TeamAvatarImage badge = TeamAvatarImage.Make(88), smallBadge = TeamAvatarImage.Make(56);
    readonly Label name = ExternalText("").Sized(36);
    readonly Label teamName = ExternalText("", lines: 2).Sized(Theme.Small).To(Side.Start).Coloured(Theme.SoftInk);
    readonly Sprite residentMark = Icon("resident-leaf", 36);  // for teams of residents (computer players)
    readonly (Sprite Icon, Label Value, Component Part)[] cells = [MakeCell(), MakeCell()];
    readonly Component leaderMark, teamOfPlayer, openTeamArrow, kickButton;
    ClanRowContent? content;

    /// <summary>Makes the parts for players and for teams. <see cref="Show"/> then hides those that its content doesn't need.</summary>
    public ClanRow(float height)
    {
        leaderMark = Row(6, Icon("mark-leader", 48), Caption(LocalizationTerms.Clan.Tabs.LeaderText).Sized(Theme.Small).OneLine());
        teamOfPlayer = Row(6, smallBadge, teamName);
        openTeamArrow = IconButton(TranslationUtil.IsRTL() ? "icon-back" : "icon-next", Tap, size: ArrowSize);
        kickButton = Button(LocalizationTerms.Clan.Tabs.MyTeamMemberRow.RemoveButton, () => content?.Kick?.Invoke(), ButtonLook.Danger)
            .Size(200, 76).Named("kick");
        TouchDetector.HidesOnTouchElsewhere(kickButton);
        var names = Row(12, name, residentMark, leaderMark, teamOfPlayer).To(Side.Start);
        var spaceForNames = Layers(names).Grow();  // keeps the names at the start of the free space
        var numbers = Row(CellGap, cells[0].Part, cells[1].Part);  // a row shows at most two numbers
        Part = Row(14, rank, avatar, badge, spaceForNames, kickButton, numbers, openTeamArrow)
            .Pad(18, 0, EndPad, 8).Size(ClanParts.MainWidth, height).On("row-team-light").Tap(Tap).Named("line");
    }

    public Component Part { get; }

    static (Sprite, Label, Component) MakeCell()
    {
        var mark = Icon("mark-level", 50);
        var value = Text("");
        return (mark, value, ClanParts.NumberWithIcon(mark, value, CellWidth));
    }

    void Tap()
    {
        if (content?.Kick != null) kickButton.Object.Active = true;
        content?.Tapped?.Invoke();
    }

    /// <summary>Shows another player or team. Every part is set, so that nothing of the last content stays.</summary>
    public void Show(ClanRowContent newContent)
    {
        content = newContent;
        string background = newContent.IsOwn ? "row-own" : newContent.IsDark ? "row-team-dark" : "row-team-light";
        Part.Object.Find<Pane>()!.Picture = ClanParts.Picture(background);

        bool hasRank = newContent.Rank != null;
        rank.Show(newContent.Rank ?? "", newContent.IsOwn);
        rank.Object.Active = hasRank;
        openTeamArrow.Object.Active = !hasRank;  // in lists without ranks the player looks for a team
        kickButton.Object.Active = false;
        ShowNames(newContent);

        for (int i = 0; i < cells.Length; i++)
        {
            bool isUsed = i < newContent.Cells.Length;
            cells[i].Part.Object.Active = isUsed;
            if (!isUsed) continue;
            cells[i].Icon.Picture = ClanParts.Picture(newContent.Cells[i].Icon);
            cells[i].Value.Text = newContent.Cells[i].Value;
        }
    }

    void ShowNames(ClanRowContent newContent)
    {
        bool isTeam = newContent.Avatar == null;
        bool isResident = ServerWords.IsResident(newContent.Name);  // a character of the game or their team, not real players
        name.Text = newContent.KeepsEmojis ? ServerWords.ToShownText(newContent.Name) : ClanWords.WithoutEmojis(newContent.Name);
        teamName.Text = ClanWords.WithoutEmojis(newContent.TeamName);
        avatar.Show(ClanAvatarsUtilities.PictureOf(newContent.Avatar), isResident);
        var usedBadge = isTeam ? badge : smallBadge;
        usedBadge.Show(TeamBadge.Read(newContent.Badge));

        avatar.Object.Active = !isTeam;
        badge.Object.Active = isTeam;
        residentMark.Object.Active = isTeam && isResident;  // a single resident has the leaf on the avatar
        leaderMark.Object.Active = newContent.IsLeader;
        teamOfPlayer.Object.Active = newContent.TeamName != "";
    }
}
