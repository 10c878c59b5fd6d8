using Wemble.LocalServices;
using Wemble.Online;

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
}
