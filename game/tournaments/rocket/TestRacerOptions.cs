using System.ComponentModel;
using System.Security.Cryptography;
using Wemble.Online;

namespace Wemble.Tournaments;

/// <summary>The options in the developer's panel that add test players to the Rocket Race on the game server.</summary>
[Category("Rocket Tournament Test")]
sealed class TestRacerOptions(Run run)
{
    const string Letters = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";

    NakamaClientManager Server => run.Get<NakamaClientManager>();

    [Option("The number of test racers to add.")]
    public int RandomUserCount { get; set; }

    [Option("Asks the game server for a new session of this player.")]
    public async Task RequestToCreateSession()
    {
        Server.CreateSession(GeneralSettingPref.GetUserId());
        if (await Server.ReadySession() == null) throw new HttpRequestException("The game server gave no session.");
    }

    [Option("RandomUserCount test racers join the race of the player's league, with a point each.")]
    public async Task AddRandomScoreUser()  // an old name, which can't change because testers type it
    {
        try
        {
            for (int left = RandomUserCount; left > 0; left--) await AddRacer();
        }
        catch (Exception e) when (e.Message.Contains("Auth token invalid", StringComparison.Ordinal))
        {
            Server.ResetSession();  // asks for a new session, so that the developer can try again
            throw;
        }
    }

    /// <summary>Adds a new player with one point to the race.</summary>
    async Task AddRacer()
    {
        var session = await Server.CreateCustomSession(NewPlayerId());
        string? group = await RaceServer.FindGroup(RocketTournamentLogic.Current.Config.GeneratorInfo, RocketTournamentPref.Category);
        if (group == null) return;
        string name = "User_" + RandomString(7);
        await NakamaApi.Tournament.TournamentJoin(Server.GetClient(), session, group);
        var record = await NakamaApi.Tournament.TournamentIncreaseScore(Server.GetClient(), session, group, score: 1, name, avatar: "3");
        if (record != null) run.Note($"{name} races in {group}.");
    }

    static string NewPlayerId() => $"{new Guid(RandomNumberGenerator.GetBytes(16))}";

    string RandomString(int length) => new(run.VisualRandom.GetItems(Letters.AsSpan(), length));
}
