using Wemble.LocalServices;
using Wemble.Online;
using Wemble.Stage;

namespace Wemble.Tests.Online;

public sealed class AccountsOfServersTests : InFolder
{
    const string Club = "http://127.0.0.1:7350", HomesMark = "at own.invalid/ ";

    readonly World home = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc)), club = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    public override void Dispose()
    {
        home.Dispose();
        club.Dispose();
        base.Dispose();
    }

    /// <returns>The account's name there, and whether its garden is kept there.</returns>
    (string Name, bool IsLinked) Evening(bool isAtTheClub, Action? end = null)
    {
        using var game = new OnlineGame(g =>
        {
            if (!isAtTheClub) return;
            ServerAddresses.Current.Server = Club;
            g.Run.Get<Web>().Answer(new InnerDoor(club, g.Run.Clock));
        }, home, folder);
        Assert.True(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        end?.Invoke();
        return (JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn);
    }

    /// <summary>An earlier version knew of one server only.</summary>
    static void StoreAsBefore()
    {
        var prefs = Run.Current.Get<Prefs>();
        foreach (string name in prefs.Protected.Names.Where(name => name.StartsWith(HomesMark, StringComparison.Ordinal)).ToList())
        {
            string key = name[HomesMark.Length..];
            if (key == "google_sign_in") prefs.Set(key, 1);
            else prefs.Protected.Set(key, prefs.Protected.Text(name));
            prefs.Protected.Delete(name);
        }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void AnEveningAtAnotherServerCostsNothingAtHome(bool isFromAnEarlierVersion, bool beginsAtTheClub)
    {
        var atHome = Evening(isAtTheClub: false, () =>
        {
            GoogleSignInPref.IsSignedIn = true;
            if (isFromAnEarlierVersion) StoreAsBefore();
        });
        Assert.True(atHome.IsLinked);
        if (!beginsAtTheClub) Assert.Equal(atHome, Evening(isAtTheClub: false));

        var atTheClub = Evening(isAtTheClub: true);
        Assert.NotEqual(atHome, atTheClub);
        Assert.Equal(atHome, Evening(isAtTheClub: false));

        Evening(isAtTheClub: true, () => MainContainer.SaveSystemManager.BeginAnew());
        Assert.Equal(atHome, Evening(isAtTheClub: false));
        Assert.NotEqual(atTheClub, Evening(isAtTheClub: true));
    }

    /// <summary>Somebody else's server answers while the own one is away, or an older backup does; the game may be open meanwhile.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void EachOfTheServersAtOneAddressFindsItsPlayerAgain(int seed)
    {
        var chance = new Random(seed);
        using var second = World.Simulated(home.Clock, seed: 2);
        using var third = World.Simulated(home.Clock, seed: 3);
        Dictionary<World, (string Name, bool IsLinked)> accounts = [];
        for (int sitting = 0; sitting < 5; sitting++)
        {
            using var game = new OnlineGame(world: home, data: folder);
            Assert.True(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
            for (int turn = 0; turn < 4; turn++)
            {
                var server = new[] { home, second, third }[chance.Next(3)];
                game.Run.WithServer(server);
                Assert.True(game.Await(MakersApi.Get<object>("player/update/data/")).IsShowingSuccess());
                if (accounts.TryAdd(server, (JwtPrefs.SigninInfo.LoadUsername(), server == home))) GoogleSignInPref.IsSignedIn = server == home;
                Assert.Equal(accounts[server], (JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn));
            }
        }
        Assert.Equal(3, accounts.Count);
    }
}
