namespace Wemble.Clan;

/// <summary>The game's way to the teams' server. An operation writes the models, then answers null; a failure leaves them as they were.</summary>
public sealed class ClanController
{
    public ClanController() =>
        (Users, Teams, JoinRequests, Leaderboards, Chat, Donations) = (new(Models), new(Models), new(Models), new(Models), new(Models), new(Models));

    public static ClanController Current => Run.Current.Get<ClanController>();

    public ModelsContainer Models { get; } = new();
    public UserController Users { get; }
    public TeamController Teams { get; }
    public JoinRequestController JoinRequests { get; }
    public LeaderboardController Leaderboards { get; }
    public ChatController Chat { get; }
    public DonationController Donations { get; }
}
