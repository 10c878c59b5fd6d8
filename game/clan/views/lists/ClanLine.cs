using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>A player or a team in a list.</summary>
/// <param name="Name">As the server sent it.</param>
sealed record ClanLine(string Name, params (string Mark, string Value)[] Cells)
{
    /// <summary>Null: the list has no ranks.</summary>
    public int? Rank { get; init; }

    /// <summary>A player's face; without one the line is a team's, and wears the badge.</summary>
    public string? Avatar { get; init; }
    public string Badge { get; init; } = "";

    /// <summary>A player's team, after their own name.</summary>
    public string TeamName { get; init; } = "";
    public bool KeepsEmojis { get; init; }
    public bool IsDark { get; init; }
    public bool IsOwn { get; init; }
    public bool IsLeader { get; init; }
    public Action? Tapped { get; init; }

    /// <summary>A tap brings the button that does this.</summary>
    public Action? Kick { get; init; }

    /// <summary>Member lists begin with the dark row, all others with the light one.</summary>
    public static ClanLine OfMember(User member, int index, Team team) => new(member.ProfileName, ("mark-help", Digits(member.HelpPoints)), ("mark-level", Digits(member.Level)))
    {
        Rank = index + 1, Avatar = member.Avatar, IsDark = index % 2 == 0, IsLeader = member.ID == team.OwnerID, IsOwn = member.ID == ClanController.Current.Models.Me.ID,
    };

    public static ClanLine OfTeam(Team team, bool withScore)
    {
        (string, string) members = ("mark-members", ClanWords.Members(team.MembersCount));
        return new(team.Name, withScore ? [members, ("mark-level", Digits(team.Score))] : [members]) { Badge = team.Avatar, Tapped = () => ClanTeamInfoPopup.Open(team.ID) };
    }
}
