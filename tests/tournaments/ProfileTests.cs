using System.Net;
using Wemble.LiveOps;
using Wemble.Ui;
using static Wemble.Tests.Tournaments.ContestGame;

namespace Wemble.Tests.Tournaments;

public sealed class ProfileTests
{
    [Theory]
    [InlineData("ab", null)]
    [InlineData("😀😀😀", null)]
    [InlineData("\u200C\u200C\u200C", null)]
    [InlineData("abc", "abc")]
    [InlineData("علی\u200Cرضا", "علی\u200Cرضا")]
    [InlineData("J. R. O'Neil", "J. R. O'Neil")]
    public void OnlyAValidNameIsSent(string typed, string? stored)
    {
        using var game = new ContestGame(level: 5, name: null);
        game.OpenMap();
        game.Show<ProfilePopup>(ProfilePopup.Path);
        game.Hand.Type(typed);
        game.Tap("confirm");
        game.Run.Play(1);
        Assert.Equal((stored, stored == null ? 0 : 1), (TournamentPref.Username, game.RequestsTo("set-username")));
        if (stored == null) return;
        game.Tap("go on");
        game.Until("the face is stored", () => TournamentPref.Avatar == "1");
    }

    [Fact]
    public void NameCanBeCorrectedWithoutAClickAfterAnError()
    {
        using var game = new ContestGame(level: 5, name: null);
        game.OpenMap();
        game.World.Faults.Add(new("/player/set-username") { Status = 500, Times = 1 });
        game.Show<ProfilePopup>(ProfilePopup.Path);
        game.Hand.Type("Sar");
        game.Hand.Key(EditKey.Enter);
        game.Until("they are told", () => game.Hand.TryTap("go on"));
        game.Run.Play(.5);
        game.Hand.Type("a");
        game.Hand.Key(EditKey.Enter);
        game.Until("it is stored", () => TournamentPref.Username == "Sara");
    }

    [Fact]
    public void DoubleClickClosesTheErrorAboutANameForGood()
    {
        using var game = new ContestGame(level: 5, name: null);
        TranslationUtil.SetEnglish();
        game.OpenMap();
        game.Show<ProfilePopup>(ProfilePopup.Path);
        game.Tap("confirm");
        game.Run.Play(.5);
        var place = game.Hand.PlaceOf("go on");  // the button that confirms the name lies behind it
        game.Hand.TapAt(place);
        game.Run.Play(.1);
        game.Hand.TapAt(place);
        Assert.IsType<TournamentUsernamePopup>(MainContainer.PopupManager.Top);
    }

    [Fact]
    public void FailedChangeKeepsTheOldAvatarAndShowsTheProfileAgain()
    {
        using var game = new ContestGame(level: 5);
        TournamentAvaterConfig.Current.avatars[0] =
            new() { Key = "1", Picture = "avatar-toranj", IsEventAvatar = true, eventKey = "won_the_face" };
        game.OpenMap();
        game.World.Faults.Add(Trouble("/player/set-avatar", "500"));
        game.Show<ProfilePopup>(ProfilePopup.Path);
        Assert.False(game.Hand.TryTap("avatar-toranj"));
        game.Tap("avatar-owl");
        game.Tap("go on");
        game.WaitFor<PurchaseFeedback>().CloseSelf();
        Assert.Equal("25", TournamentPref.Avatar);
        game.Tap("go on");
        game.Until("the face is stored", () => TournamentPref.Avatar == "20");

        game.Run.Get<Prefs>().Set(TournamentAvaterConfig.Current.avatars[0].eventKey, 1);
        game.Show<ProfilePopup>(ProfilePopup.Path);
        Assert.True(game.Hand.TryTap("avatar-toranj"));
    }

    sealed class FixedAnswer(HttpStatusCode status, string body) : HttpMessageHandler
    {
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancel) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent(body) });
    }

    [Theory]
    [InlineData(200, """{ "msg": "OK", "data": null }""", null)]
    [InlineData(200, """{ "msg": "" }""", "not_found")]
    [InlineData(400, """{ "msg": "player_claimed_before" }""", "player_claimed_before")]
    [InlineData(200, "[]", "")]
    [InlineData(200, """{ "msg": "ok", "msg": "ok" }""", "")]
    [InlineData(200, """{ "msg": "ok", "data": 7 }""", "")]
    public void AnswerIsReadAsSuccessOrAsItsFailure(int status, string body, string? failure)
    {
        using var game = new ContestGame();
        game.Run.Get<Web>().ReplaceNetwork(new FixedAnswer((HttpStatusCode)status, body));
        ServerAddresses.Current.Tournament = "https://contest.example";
        var answer = game.Await(TournamentApi.Claim("week"));
        Assert.Equal((failure == null, failure), (answer.IsOk, answer.Failure));
    }
}
