using static Wemble.Ui.Kit;

namespace Wemble.Clan;

/// <summary>What a <see cref="ClanRow"/> shows: a player or a team.</summary>
/// <param name="Name">The name as the server has sent it.</param>
/// <param name="Cells">Numbers at the end of the row, each with an icon.</param>
sealed record ClanRowContent(string Name, params (string Icon, string Value)[] Cells)
{
    /// <summary>Null if the list has no ranks.</summary>
    public string? Rank { get; init; }

    /// <summary>The player's avatar. Null for a team.</summary>
    public string? Avatar { get; init; }

    /// <summary>The badge of the team, or of the player's team.</summary>
    public string Badge { get; init; } = "";

    /// <summary>The name of the player's team, which is shown after the player's own name.</summary>
    public string TeamName { get; init; } = "";
    public bool KeepsEmojis { get; init; }
    public bool IsDark { get; init; }
    public bool IsOwn { get; init; }
    public bool IsLeader { get; init; }
    public Action? Tapped { get; init; }

    /// <summary>Removes the member from the team. If it is set, a tap on the row shows a button for it.</summary>
    public Action? Kick { get; init; }

    public static ClanRowContent OfMember(User member, int index, Team team) =>
        new(member.ProfileName, ("mark-help", Digits(member.HelpPoints)), ("mark-level", Digits(member.Level)))
        {
            Rank = $"{index + 1}",
            Avatar = member.Avatar,
            IsDark = index % 2 == 0,
            IsLeader = member.ID == team.OwnerID,
            IsOwn = member.ID == ClanController.Current.Models.Me.ID,
        };

    public static ClanRowContent OfTeam(Team team, bool withScore)
    {
        (string, string) members = ("mark-members", ClanWords.Members(team.MembersCount));
        (string, string) score = ("mark-level", Digits(team.Score));
        return new(team.Name, withScore ? [members, score] : [members])
        {
            Badge = team.Avatar, Tapped = () => ClanTeamInfoPopup.Open(team.ID),
        };
    }
}
