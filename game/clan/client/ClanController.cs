namespace Wemble.Clan;

/// <summary>
/// Holds the controllers that send the requests to the teams' server, and write the fetched data into <see cref="Models"/>. A request
/// returns null if it has succeeded, and the failure otherwise.
/// </summary>
public sealed class ClanController
{
    public ClanController()
    {
        Users = new(Models);
        Teams = new(Models);
        JoinRequests = new(Models);
        Leaderboards = new(Models);
        Chat = new(Models);
        Donations = new(Models);
    }

    public static ClanController Current => Run.Current.Get<ClanController>();

    public ModelsContainer Models { get; } = new();
    public UserController Users { get; }
    public TeamController Teams { get; }
    public JoinRequestController JoinRequests { get; }
    public LeaderboardController Leaderboards { get; }
    public ChatController Chat { get; }
    public DonationController Donations { get; }
}
