using Wemble.Online;
using Wemble.Ui;
using static Wemble.Host.Parts;
using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>The one row of the teams' lists. It shows one line after another, and keeps nothing of the last.</summary>
sealed class ClanRow
{
    public const float CellWidth = 186, CellGap = 10, EndPad = 24;

    const float LeadsOnSize = 72;

    readonly RankPlate rank = RankPlate.Make();
    readonly Portrait face = Portrait.Make(84);
    readonly TeamAvatarImage badge = TeamAvatarImage.Make(88), smallBadge = TeamAvatarImage.Make(56);
    readonly Label name = ExternalText("").Sized(36), teamName = ExternalText("", lines: 2).Sized(Theme.Small).To(Side.Start).Coloured(Theme.SoftInk);
    readonly Sprite leaf = Icon("resident-leaf", 36);
    readonly (Sprite Mark, Label Value, Component Part)[] cells = [Cell(), Cell()];
    readonly Component leader, team, leadsOn, kick;
    ClanLine? line;

    public Component Part { get; }

    /// <summary>Only inside a view's building, like every part.</summary>
    public ClanRow(float height)
    {
        leader = Row(6, Icon("mark-leader", 48), Caption(LocalizationTerms.Clan.Tabs.LeaderText).Sized(Theme.Small).OneLine());
        team = Row(6, smallBadge, teamName);
        leadsOn = IconButton(TranslationUtil.IsRTL() ? "icon-back" : "icon-next", Tap, size: LeadsOnSize);
        kick = TouchDetector.Hiding(Button(LocalizationTerms.Clan.Tabs.MyTeamMemberRow.RemoveButton, () => line?.Kick?.Invoke(), ButtonLook.Danger).Size(200, 76).Named("kick"));
        var names = Layers(Row(12, name, leaf, leader, team).To(Side.Start)).Grow();
        Plate = Row(14, rank, face, badge, names, kick, Row(CellGap, cells[0].Part, cells[1].Part), leadsOn)
            .Pad(18, 0, EndPad, 8).Size(ClanParts.MainWidth, height).On("row-team-light").Tap(Tap).Down(0).Named("line");
        Part = Layers(Plate);
    }

    Component Plate { get; }

    static (Sprite, Label, Component) Cell()
    {
        var (mark, value) = (Icon("mark-level", 50), Text(""));
        return (mark, value, ClanParts.Cell(mark, value, CellWidth));
    }

    void Tap()
    {
        if (line?.Kick != null) kick.Object.Active = true;
        line?.Tapped?.Invoke();
    }

    public void Show(ClanLine shown)
    {
        line = shown;
        Plate.Object.Find<Pane>()!.Picture = ClanParts.Picture(shown.IsOwn ? "row-own" : shown.IsDark ? "row-team-dark" : "row-team-light");
        rank.Show(shown.Rank ?? 0, shown.IsOwn);
        (rank.Object.Active, leadsOn.Object.Active, kick.Object.Active) = (shown.Rank != null, shown.Rank == null, false);
        ShowWho(shown);
        for (int i = 0; i < cells.Length; i++)
        {
            cells[i].Part.Object.Active = i < shown.Cells.Length;
            if (i < shown.Cells.Length) (cells[i].Mark.Picture, cells[i].Value.Text) = (ClanParts.Picture(shown.Cells[i].Mark), shown.Cells[i].Value);
        }
    }

    void ShowWho(ClanLine shown)
    {
        bool isTeam = shown.Avatar == null, isResident = ServerWords.IsResident(shown.Name);
        name.Text = shown.KeepsEmojis ? ServerWords.Shown(shown.Name) : ClanWords.WithoutEmojis(shown.Name);
        teamName.Text = ClanWords.WithoutEmojis(shown.TeamName);
        face.Show(ClanAvatarsUtilities.PictureOf(shown.Avatar), isResident);
        (isTeam ? badge : smallBadge).Show(TeamBadge.Read(shown.Badge));
        (face.Object.Active, badge.Object.Active, leaf.Object.Active) = (!isTeam, isTeam, isTeam && isResident);
        (leader.Object.Active, team.Object.Active) = (shown.IsLeader, shown.TeamName != "");
    }
}
