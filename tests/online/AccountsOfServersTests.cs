using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Stage;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Online;

public sealed class AccountsOfServersTests : InFolder
{
    const string Club = "http://127.0.0.1:7350", HomePrefix = "at own.invalid/ ";

    readonly World home = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc)),
        club = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    public override void Dispose()
    {
        home.Dispose();
        club.Dispose();
        base.Dispose();
    }

    /// <summary>Starts the game once, at the player's usual server or at that of a club.</summary>
    /// <returns>The name of the account at this server, and whether it is linked to a saved garden.</returns>
    (string Name, bool IsLinked) PlayOnce(bool isAtTheClub, Action? end = null)
    {
        using var game = new OnlineGame(g =>
        {
            if (!isAtTheClub) return;
            ServerAddresses.Current.Server = Club;
            g.Run.Get<Web>().ReplaceNetwork(new InProcessHandler(club, g.Run.Clock));
        }, home, folder);
        Assert.True(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        end?.Invoke();
        return (JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn);
    }

    /// <summary>Stores the account as earlier versions did, which knew only one server.</summary>
    static void ConvertToOlderVersion()
    {
        var prefs = Run.Current.Get<Prefs>();
        foreach (string name in prefs.Protected.Names.Where(name => name.StartsWith(HomePrefix, StringComparison.Ordinal)).ToList())
        {
            string key = name[HomePrefix.Length..];
            if (key == "google_sign_in") prefs.Set(key, 1);
            else prefs.Protected.Set(key, prefs.Protected.Text(name));
            prefs.Protected.Delete(name);
        }
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void PlayingAtAnotherServerCostsNothingAtHome(bool isFromAnEarlierVersion, bool beginsAtTheClub)
    {
        var atHome = PlayOnce(isAtTheClub: false, () =>
        {
            GoogleSignInPref.IsSignedIn = true;
            if (isFromAnEarlierVersion) ConvertToOlderVersion();
        });
        Assert.True(atHome.IsLinked);
        if (!beginsAtTheClub) Assert.Equal(atHome, PlayOnce(isAtTheClub: false));

        var atTheClub = PlayOnce(isAtTheClub: true);
        Assert.NotEqual(atHome, atTheClub);
        Assert.Equal(atHome, PlayOnce(isAtTheClub: false));

        PlayOnce(isAtTheClub: true, () => MainContainer.SaveSystemManager.BeginAnew());
        Assert.Equal(atHome, PlayOnce(isAtTheClub: false));
        Assert.NotEqual(atTheClub, PlayOnce(isAtTheClub: true));
    }

    /// <summary>
    /// While the player's own server is down, another one may answer at the same address, or an older backup. The game may be open then.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void EachOfSeveralServersAtOneAddressKeepsItsAccount(int seed)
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
                Assert.True(game.Await(MainServer.Get<object>("player/update/data/")).IsShowingSuccess());
                if (accounts.TryAdd(server, (JwtPrefs.SigninInfo.LoadUsername(), server == home)))
                    GoogleSignInPref.IsSignedIn = server == home;
                Assert.Equal(accounts[server], (JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn));
            }
        }
        Assert.Equal(3, accounts.Count);
    }

    /// <summary>After the player has opened the dialog of the account, another server answers at the same address.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void DeletingAnAccountDeletesNoOtherIfTheServerChangesMeanwhile(bool isBackBeforeTheyConfirm)
    {
        var atHome = PlayOnce(isAtTheClub: false, () => GoogleSignInPref.IsSignedIn = true);
        using var stranger = World.Simulated(home.Clock, seed: 2);
        using var map = new MapScene(() => Run.Current.WithServer(stranger), folder);
        Assert.True(map.Await(JwtUtility.WaitForJwtInitializationAsync()));
        GoogleSignInPref.IsSignedIn = true;
        MapScene.Popups.RemoveAllDialogs();
        AccountPopup.Entry().Open();
        map.Run.Play(.6);
        map.Hand.Tap("delete");
        map.Run.Play(1.1);
        map.Run.WithServer(home);
        if (isBackBeforeTheyConfirm) map.Await(MainServer.Get<object>("player/update/data/"));
        map.Hand.Tap("yes");
        map.Run.Play(3);
        Assert.True(home.InTransaction(db => db.Any($"select 1 from players where name = {atHome.Name}")));
        Assert.Equal((atHome, false),
            ((JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn), map.Run.Get<Restart>().IsRequested));
    }

    [Fact]
    public void AccountWithAGardenReturnsHoweverManyOtherServersAnswered()
    {
        var atHome = PlayOnce(isAtTheClub: false, () => GoogleSignInPref.IsSignedIn = true);
        for (int seed = 2; seed < 10; seed++) PlayAtAnotherServer(seed);
        Assert.Equal(atHome, PlayOnce(isAtTheClub: false));
    }

    void PlayAtAnotherServer(int seed)
    {
        using var stranger = World.Simulated(home.Clock, seed);
        using var game = new OnlineGame(world: stranger, data: folder);
        Assert.True(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        Assert.False(GoogleSignInPref.IsSignedIn);
    }

    [Fact]
    public void AccountOfAnOlderVersionSurvivesAnotherServerButNotASignOut()
    {
        var atHome = PlayOnce(isAtTheClub: false, () =>
        {
            GoogleSignInPref.IsSignedIn = true;
            ConvertToOlderVersion();
        });
        PlayAtAnotherServer(seed: 2);
        Assert.Equal(atHome, PlayOnce(isAtTheClub: false));
        PlayOnce(isAtTheClub: false, () => MainContainer.SaveSystemManager.BeginAnew());
        var fresh = PlayOnce(isAtTheClub: false);
        Assert.NotEqual(atHome.Name, fresh.Name);
        Assert.False(fresh.IsLinked);
    }

    [Fact]
    public void LateAnswerToASignUpDoesNotReplaceANewerAccount()
    {
        using var stranger = World.Simulated(home.Clock, seed: 2);
        using var game = new OnlineGame(world: home, data: folder);
        Assert.True(game.Await(JwtUtility.WaitForJwtInitializationAsync()));
        game.Run.WithServer(stranger);
        stranger.Faults.Add(new("player/signup") { LateSeconds = 3 });
        game.Run.Watch(MainServer.Get<object>("player/update/data/"), "a request");
        game.Run.Play(1);
        JwtPrefs.SigninInfo.SaveUsername("signed in");
        GoogleSignInPref.IsSignedIn = true;
        game.Run.Play(5);
        Assert.Equal(("signed in", true), (JwtPrefs.SigninInfo.LoadUsername(), GoogleSignInPref.IsSignedIn));
    }
}
