using Wemble.Clan;
using Wemble.LiveOps;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Online;
using Wemble.Shop;
using Wemble.Ui;
using static Wemble.Tests.Clan.TeamGame;

namespace Wemble.Tests.Clan;

public class TeamScreenTests
{
    static ClanTabState Tab => Assert.IsType<ClanGamePopup>(Top).CurrentTab;
    static IReadOnlyList<ClanRowContent> ShownMembers =>
        Assert.IsType<ClanGamePopup>(Top).Page<MyTeamTab>()!.Object.FindBelow<RowList<ClanRowContent>>()!.Items;
    static int Dialogs => MainContainer.PopupManager.Object.FindAllBelow<BasePopup>().Count();

    [Fact]
    public void BelowTheRequiredLevelTheAboutPageOpensAndNoProfileIsSent()
    {
        using var game = new TeamGame(level: 32, isNew: true);
        game.Open();
        Assert.Equal(ClanTabState.AboutTeamTab, Tab);
        Assert.DoesNotContain(game.World.ReceivedRequests, request => request.Path.EndsWith("player/update/"));
    }

    [Fact]
    public void NewPlayerIsAskedForANameAndSeesTheLessonsOnce()
    {
        using var game = new TeamGame(level: 33, isNew: true);
        game.Open();
        Assert.IsType<TournamentUsernamePopup>(Top);
        game.Hand.Type("Sara");
        game.Tap("confirm", "go on");
        Assert.True(game.Hand.Sees(LocalizationTerms.Clan.Tutorial.JoinTeamBubble), "The first tap comes too early and must be ignored.");
        game.Run.Play(1);
        game.Tap("go on", "go on", "go on", "go on", "go on");
        Assert.Equal((ClanTabState.CreateTeamTab, null), (Tab, Spotlight.Shown));
        Assert.False(MetaContainer.MetaStateModel.PopupWrapperLockers.Any);
        game.Open();
        Assert.Equal((ClanTabState.LeaderboardTab, null), (Tab, Spotlight.Shown));
        // Without a chosen avatar, other players see the same picture as the player.
        Assert.Equal(TournamentAvaterConfig.Current.OwnPicture, ClanAvatarsUtilities.PictureOf(Client.Models.Me.Avatar));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TeamsOpenBeforeDialogsThatAlreadyWait(bool hasName)
    {
        using var game = new TeamGame(name: hasName ? "Sara" : "");
        var popups = MainContainer.PopupManager;
        popups.RemoveAllDialogs();
        popups.ShowDialog<ClanIntroPopup>(ClanIntroPopup.Path);
        popups.RequestDialog<QuitGamePopup>(QuitGamePopup.Path);
        game.Run.Play(.4);
        game.Tap("go on");
        if (!hasName)
        {
            game.Hand.Type("Sara");
            game.Tap("confirm");
        }
        game.Run.Play(1);
        Assert.Equal((ClanTabState.LeaderboardTab, 1), (Tab, Dialogs));
        Top!.CloseSelf();
        game.Run.Play(1);
        Assert.IsType<QuitGamePopup>(Top);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void PlayersWhoHaveOpenedTheTeamsAreStillIntroducedToThemUnlessTheyAreMembers(bool isMember)
    {
        using var game = new TeamGame();
        ClanPrefs.ShowClanIntroPopupDone = false;
        if (isMember) game.Join();
        ClanPrefs.HasReceivedTeamJoiningReward = false;  // members first see their gift, and can close the game there
        game.Open();
        ClanContainer.Current.TryToShowClanIntroPopup();
        Assert.Equal(!isMember, MetaPopupWrapperPrefs.GetPopupList().Contains(nameof(PopupName.ClanIntroPopup)));
    }

    [Fact]
    public void MapButtonShowsTheRequiredLevelUntilItIsReached()
    {
        using var game = new TeamGame(level: 32);
        Assert.True(game.Hand.Sees("Level 33"));
        Stock.LastLevel = 34;
        game.Run.Play(.1);
        Assert.False(game.Hand.Sees("Level 33"));
        game.Open();
        Assert.Equal(ClanTabState.LeaderboardTab, Tab);
    }

    [Fact]
    public void OnlyTheFirstTeamThatAPlayerJoinsGivesAGift()
    {
        using var game = new TeamGame();
        int coins = Stock.CurrentCoin;
        game.Open();
        game.Tap("tab-find", "Tea and Sugar", "join team");
        game.TakeGift();
        Assert.Equal((ClanTabState.LeaderboardTab, 1), (Tab, Dialogs));
        game.Tap("tab-chat");
        Assert.True(game.Hand.Sees("00:14:"));
        game.Tap("tab-top", "top teams");
        Assert.True(game.Hand.Sees("24/30"), "The row must show how many members the team has and may have.");
        game.Tap("Pomegranate Seeds", "join team");
        Assert.Equal(1, game.RequestsTo("request/join"));
        game.Tap("close", "tab-team", "about", "leave", "yes", "tab-find", "Hot Bread", "join team");
        Assert.Equal((ClanTabState.LeaderboardTab, 1, coins + ClanConfig.Teams.RewardCoins()), (Tab, Dialogs, Stock.CurrentCoin));
    }

    [Fact]
    public void PlayerWhoIsAcceptedLaterGetsTheGiftThen()
    {
        using var game = new TeamGame();
        int coins = Stock.CurrentCoin;
        game.Open();
        game.Tap("tab-find", "search");
        game.Hand.Type("owls");
        game.Tap("search", "Night Owls", "join team");
        Assert.Equal((ClanTabState.LeaderboardTab, null), (Tab, Client.Models.MyTeam));
        game.Tap("tab-find", "search");
        game.Hand.Type("owls");
        game.Tap("search", "Night Owls", LocalizationTerms.Clan.Shared.Joining.RequestSent);
        Assert.Equal(1, game.RequestsTo("request/join"));
        game.PassMinutes(10);
        game.Open();
        game.TakeGift();
        Assert.Equal((ClanTabState.LeaderboardTab, coins + ClanConfig.Teams.RewardCoins()), (Tab, Stock.CurrentCoin));
    }

    [Fact]
    public void FoundingATeamCostsCoinsOnlyIfItSucceeds()
    {
        using var game = new TeamGame();
        int price = ClanConfig.Teams.CreateTeamCoinCost;
        Stock.CurrentCoin = price - 1;
        game.Open();
        game.Tap("tab-create", "create");
        Assert.IsType<ShopBundlePopup>(Top).Close();
        game.Run.Play(.6);
        Stock.CurrentCoin = price;
        foreach (string name in (string[])["ab", "a+b", "شب\u200Cها"])
        {
            game.Type("name", name);
            game.Tap("create");
        }
        Assert.DoesNotContain(game.World.ReceivedRequests, request => request is { Method: "POST", Path: "/v1/api/team/" });
        game.Type("name", "hot bread");
        game.Tap("create");
        Assert.True(game.Hand.Sees(LocalizationTerms.Clan.Refusal.NameTaken));
        game.Tap("go on");
        game.Run.Play(.4);
        Assert.Equal(price, Stock.CurrentCoin);
        game.Type("name", "a b");
        game.Hand.Hold("level back", .5);
        game.Tap("choose badge", "logo back", "colour on", "go on");
        game.Run.Play(.4);
        game.Tap("create");
        Assert.Equal((0, 1, 36, "1,19"), (Stock.CurrentCoin, Dialogs, Client.Models.MyTeam!.MinLevelToJoin, Client.Models.MyTeam.Avatar));
        game.Tap("tab-team", "edit");
        game.Hand.Hold("level back", 2);
        game.Tap("save");
        Assert.Equal((1, 33), (Dialogs, Client.Models.MyTeam!.MinLevelToJoin));
    }

    [Theory]
    [InlineData("player/update/")]
    [InlineData("player/info/")]
    [InlineData("team/info/")]
    [InlineData("chat/")]
    public void FailedOpeningShowsOneErrorAndNoLoadingDialog(string path)
    {
        using var game = new TeamGame();
        game.Join();
        foreach (var fault in (Fault[])[new(path) { Status = 500 }, new(path) { IsUnreachable = true }, new(path) { LosesReply = true }])
        {
            game.World.Faults.Add(fault with { Times = path == "player/update/" ? 3 : 1 });
            game.Open();
            game.Until("the waiting has ended", () => Top is not LoadingPopup);
            Assert.Equal((typeof(ErrorPopup), 1), (Top!.GetType(), Dialogs));
        }
    }

    [Fact]
    public void AListSendsOneRefreshAtATimeAndKeepsItsRowsWhenThatFails()
    {
        using var game = new TeamGame();
        game.World.Faults.Add(new("team/suggested") { Status = 500, Times = 1 });
        game.Open();
        game.Tap("tab-find");
        Assert.True(game.Hand.Sees(LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered));
        game.Tap("retry");
        game.World.Faults.Add(new("team/suggested") { LateSeconds = 2, IsCutInHalf = true });
        int before = game.RequestsTo("team/suggested");
        game.Tap("refresh", "refresh");
        game.Run.Play(3);
        Assert.Equal(before + 1, game.RequestsTo("team/suggested"));
        Assert.True(game.Hand.Sees("Tea and Sugar") && !game.Hand.Sees(LocalizationTerms.Clan.Retry));
    }

    [Fact]
    public void UnsentMessageReturnsToTheInputFieldEvenAfterTheTeamsWereClosed()
    {
        using var game = new TeamGame();
        game.Join();
        game.Open();
        game.Tap("tab-chat");
        string InputText() => Top!.Object.FindAllBelow<Field>().Single().Text;
        void Send(string words, Fault fault)
        {
            game.World.Faults.Add(fault with { Times = 1 });
            game.Type("message", words);
            game.Hand.Key(EditKey.Enter);
        }
        Send("Hello", new("chat/") { IsUnreachable = true });
        game.Until("it has failed", () => InputText() == "Hello");
        game.Tap("close");
        game.Open();
        game.Tap("tab-chat", "message");
        game.Hand.Type("!");
        game.Hand.Key(EditKey.Enter);
        game.Run.Play(1);
        Assert.Equal(("", "Hello!"), (InputText(), Client.Models.Chat![0].Text));
        Send("One", new("chat/") { Status = 500, LateSeconds = 3 });
        Send("Two", new("chat/") { Status = 500, LateSeconds = 3 });
        game.Tap("close");
        game.Run.Play(4);
        game.Open();
        game.Tap("tab-chat");
        foreach (string words in (string[])["One", "Two", ""])
        {
            Assert.Equal(words, InputText());
            game.Tap("send");
        }
        Assert.Equal(["Two", "One"], Client.Models.Chat!.Take(2).Select(message => message.Text));
    }

    /// <summary>The player sends the same text twice. Both messages must appear, but neither of them twice.</summary>
    [Fact]
    public void AMessageWhoseReplyIsLostIsPostedOnce()
    {
        using var game = new TeamGame();
        game.Join();
        for (int i = 0; i < 2; i++)
        {
            game.World.Faults.Add(new("chat/") { LosesReply = true, Times = 1 });
            Assert.Null(game.Await(Client.Chat.SendMessage(" سلام‌علیکم ")));
        }
        Assert.Equal((2, null), (Client.Models.Chat!.Count(message => message.Text == "سلام‌علیکم"), Client.Chat.TakeUnsent()));
    }

    [Fact]
    public void UnsentMessageIsKeptEvenIfAnOlderOneWasDeletedMeanwhile()
    {
        using var game = new TeamGame();
        game.Join();
        Assert.Null(game.Await(Client.Chat.SendMessage("Earlier")));
        game.World.InTransaction(db => db.Run($"delete from team_chat where text = {"Earlier"}"));
        game.World.Faults.Add(new("chat/") { IsUnreachable = true, Times = 1 });
        Assert.NotNull(game.Await(Client.Chat.SendMessage("Later")));
        Assert.Equal("Later", Client.Chat.TakeUnsent());
    }

    [Fact]
    public void ChatShowsOldMessagesFirstSendsByEnterAndHidesReportedOnes()
    {
        using var game = new TeamGame();
        game.Join();
        game.PassMinutes(2);
        game.Open();
        game.Tap("tab-chat", "message");
        game.Hand.Key(EditKey.Back);
        game.Type("message", "<color=red>{0} سلام 😂^^");
        game.Hand.Key(EditKey.Enter);
        game.Run.Play(.3);
        Assert.True(game.Hand.Sees("<color=red>{0} سلام 😂^^"));
        string[] Bubbles() => [.. Top!.Object.FindAllBelow<ChatBubble>().Select(bubble => bubble.Message.ID)];
        Assert.Equal(Client.Models.Chat!.Select(message => message.ID).Reverse(), Bubbles());
        var hello = Client.Models.Chat!.First(message => message.Text.Contains("Hello"));
        game.World.Faults.Add(new("chat/report") { NeverAnswers = true });
        game.Tap(ServerWords.ToShownText(hello.Text), "report");
        Assert.DoesNotContain(hello.ID, Bubbles());
        Client.Models.Chat = [hello with { ID = "A" }, hello with { ID = "B", Type = "SeasonPass" }, hello with { ID = "C" }];
        game.Run.Play(.1);
        Assert.Equal(["C", "A"], Bubbles());
    }

    [Fact]
    public void AcceptedPlayerAppearsInTheListOfMembers()
    {
        using var game = new TeamGame();
        Assert.Null(game.Await(Client.Teams.CreateTeam(new("1,1", "Birds", "", 33, IsPrivate: true))));
        game.PassMinutes(4 * 60);
        game.Open();
        game.Tap("tab-team");
        game.World.Faults.Add(new($"team/{Client.Models.MyTeam!.ID}/members") { BytesPerSecond = 100, Times = 1 });
        game.Tap("refresh", "tab-chat", "accept", "tab-team");  // the refresh still runs when the player is accepted
        game.Run.Play(10);
        Assert.Equal(2, ShownMembers.Count);
    }

    [Fact]
    public void RemovedMemberNoLongerSeesTheTeamAfterARefresh()
    {
        using var game = new TeamGame();
        game.Join();
        game.Open();
        game.Tap("tab-team");
        game.World.InTransaction(db => db.Run($"delete from team_seats where person = {long.Parse(Client.Models.Me.ID)}"));
        game.Tap("refresh");
        game.Run.Play(1);
        Assert.Equal((1, false), (Dialogs, Assert.IsType<ClanGamePopup>(Top).Tabs.Contains(ClanTabState.MyTeamTab)));
    }

    [Fact]
    public void NewLeaderIsShownAfterARefresh()
    {
        using var game = new TeamGame();
        game.Join();
        game.Open();
        game.Tap("tab-team");
        game.World.InTransaction(db => db.Run($"update teams set owner = {long.Parse(Client.Models.Me.ID)} where id = 1"));
        game.Tap("refresh");
        Assert.True(ShownMembers.Single(member => member.IsLeader).IsOwn);
        game.Tap("edit");
        Assert.IsType<EditTeamPopup>(Top);
    }
}
