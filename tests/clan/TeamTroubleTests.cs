using Wemble.Clan;
using Wemble.Tests.Tournaments;
using Wemble.Ui;
using static Wemble.Tests.Clan.TeamGame;

namespace Wemble.Tests.Clan;

/// <summary>Whatever goes wrong with a request, the player needs at most a second tap, and gets what they wanted only once.</summary>
public sealed class TeamTroubleTests
{
    public static TheoryData<string> Troubles => ContestGame.Troubles;

    /// <summary>Taps something whose request fails. If it hasn't worked, the second tap must.</summary>
    static void Try(TeamGame game, string path, string trouble, Func<bool> isDone, params string[] taps)
    {
        game.World.Faults.Add(ContestGame.Trouble(path, trouble));
        game.Tap(taps);
        bool ShowsError() => Top is ErrorPopup || game.Hand.Sees(LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered);
        game.Until("it is done, or they are told", () => Top is not LoadingPopup && (ShowsError() || isDone()));
        game.Run.Play(1.2);
        if (Top is ErrorPopup) game.Tap("go on");
        game.Run.Play(.4);
        if (!isDone()) game.Tap(taps);
        Assert.True(isDone());
        Assert.IsNotType<LoadingPopup>(Top);
    }

    [Theory, MemberData(nameof(Troubles))]
    public void JoiningAskingForHeartsAndLeavingWorkDespiteTrouble(string trouble)
    {
        using var game = new TeamGame();
        ClanPrefs.HasReceivedTeamJoiningReward = true;
        bool Waits(int minutes) => Math.Ceiling((ClanLifeRequestTimeLocalStorage.EndTime - game.Run.Clock.Utc).TotalMinutes) == minutes;
        game.Open();
        game.Tap("tab-find", "Tea and Sugar");
        Try(game, "team/request/join", trouble, () => Top is ClanGamePopup && Waits(15), "join team");
        game.PassMinutes(15);
        game.Tap("tab-chat");
        Try(game, "player/heart/request", trouble, () => Waits(360), "ask for hearts");
        game.Tap("tab-team", "about");
        Try(game, "team/leave", trouble, () => Top is ClanGamePopup dialog
            && dialog.Tabs.Contains(ClanTabState.JoinTeamTab), "leave", "yes");
    }

    [Theory, MemberData(nameof(Troubles))]
    public void FoundingATeamAndAcceptingAPlayerWorkDespiteTrouble(string trouble)
    {
        using var game = new TeamGame();
        Stock.CurrentCoin = 700 + ClanConfig.Teams.CreateTeamCoinCost;
        game.Open();
        game.Tap("tab-create", "type on");
        game.Type("name", "Birds");
        Try(game, "team/", trouble, () => Top is ClanGamePopup dialog && dialog.Tabs.Contains(ClanTabState.ChatTab), "create");
        game.PassMinutes(4 * 60);
        game.Open();
        game.Tap("tab-chat");
        Try(game, "team/request/accept", trouble, () => Client.Models.MyTeam!.MembersCount == 2, "accept");
        Assert.Equal(700, Stock.CurrentCoin);
    }

    [Theory, MemberData(nameof(Troubles))]
    public void EditingRejectingAndKickingWorkDespiteTrouble(string trouble)
    {
        using var game = new TeamGame();
        var draft = new TeamDraft("1,1", "Birds", "", 33, IsPrivate: false);
        Assert.Null(game.Await(Client.Teams.CreateTeam(draft)));
        game.PassMinutes(4 * 60);
        game.Open();
        game.Tap("tab-team", "edit", "type on");
        Try(game, "team/update", trouble, () => Top is ClanGamePopup && Client.Models.MyTeam!.IsPrivate, "save");
        game.PassMinutes(3.5 * 60);
        game.Open();
        game.Tap("tab-chat");
        Try(game, "team/request/reject", trouble,
            () => Client.Models.Chat!.All(message => message.Kind != MessageKind.JoinRequest), "reject");
        game.Tap("tab-team");
        string name = ClanWords.Name(Client.Models.MyTeam!.Members!.Single(member => member.ID != Client.Models.Me.ID).ProfileName);
        Try(game, "team/kick", trouble, () => Client.Models.MyTeam!.Members!.Count == 1, name, "kick", "yes");
    }

    [Theory]
    [InlineData("leaderboard/player", "tab-top")]
    [InlineData("leaderboard/team", "top teams")]
    [InlineData("team/1/", "tab-find,Tea and Sugar")]
    [InlineData("team/1/members", "tab-find,Tea and Sugar")]
    [InlineData("team/", "tab-find,search", true)]
    public void EmptyListShowsAnErrorUntilARetrySucceeds(string path, string taps, bool failsAfterOpening = false)
    {
        using var game = new TeamGame();
        if (failsAfterOpening) game.Open();
        game.World.Faults.Add(new(path) { Status = 500 });
        if (!failsAfterOpening) game.Open();
        game.Tap(taps.Split(','));
        foreach (string trouble in (string[])["offline", "half", "lost", "late"])
        {
            game.Until("they are told", () => game.Hand.Sees(LocalizationTerms.Clan.Retry));
            game.World.Faults.Clear();
            game.World.Faults.Add(ContestGame.Trouble(path, trouble));
            game.Tap("retry");
        }
        game.Until("they are told", () => game.Hand.Sees(LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered));
        game.Tap("retry");
        Assert.NotEmpty(Top!.Object.FindBelow<RowList<ClanRowContent>>()!.Items);
    }

    [Theory, MemberData(nameof(Troubles))]
    public void GivingALifeWorksDespiteTrouble(string trouble)
    {
        using var game = new TeamGame();
        TeamLivesTests.WaitForARequest(game);
        int coins = Stock.CurrentCoin;
        Try(game, "player/heart/donate", trouble, () => Stock.CurrentCoin > coins, "give");
        game.Open();
        Assert.Equal((coins + ClanConfig.Hearts.CoinRewardOfHelp, 1), (Stock.CurrentCoin, Client.Models.Me.HelpPoints));
    }

    [Theory, MemberData(nameof(Troubles))]
    public void CollectingLivesWorksDespiteTrouble(string trouble)
    {
        using var game = new TeamGame();
        int waiting = TeamLivesTests.AskForLivesAndWait(game);
        Stock.Heart = 3;
        Try(game, "player/heart/consume", trouble, () => Stock.Heart == 5, "collect");
        Stock.Heart = 1;
        game.OpenInbox();
        Assert.Equal((1, waiting - 2), (Stock.Heart, Client.Models.Donations!.Sum(donation => donation.Donors.Count)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FoundingWithoutAnAnswerIsPaidAtTheNextOpeningIfTheTeamExists(bool exists)
    {
        using var game = new TeamGame();
        int price = ClanConfig.Teams.CreateTeamCoinCost;
        Stock.CurrentCoin = price;
        game.Open();
        game.World.Faults.Add(new("team/") { Times = 2, LosesReply = exists, IsUnreachable = !exists });
        var founding = ClanJoiningHandler.FoundTeam(new("1,1", "Birds", "", 33, IsPrivate: false));
        game.Until("it has failed", () => founding.IsCompleted);
        Assert.Equal(price, Stock.CurrentCoin);
        game.Open();
        Assert.Equal(exists ? 0 : price, Stock.CurrentCoin);
    }

    [Fact]
    public void LateAnswerDoesNotUndoANewerChange()
    {
        using var game = new TeamGame();
        game.Join();
        game.World.Faults.Add(new("chat/") { Times = 1, BytesPerSecond = 1000 });
        game.World.Faults.Add(new("team/info") { Times = 1, BytesPerSecond = 100 });
        var (chat, team) = (Client.Chat.RefreshMessages(), Client.Teams.RefreshMyTeam());
        game.Run.Play(.1);
        Assert.Null(game.Await(Client.Chat.SendMessage("Goodbye")));
        Assert.Null(game.Await(Client.Teams.LeaveTeam()));
        Assert.False(chat.IsCompleted || team.IsCompleted);
        Assert.Equal((null, null), (game.Await(chat), game.Await(team)));
        Assert.Equal(("Goodbye", null), (Client.Models.Chat![0].Text, Client.Models.MyTeam));
    }

    [Fact]
    public void ReusedRowsShowNothingOfTheirPreviousTeam()
    {
        using var game = new TeamGame();
        game.Join();
        game.Open();
        game.Tap("top teams");
        var rows = Top!.Object.FindBelow<RowList<ClanRowContent>>()!;
        foreach (var (count, first) in ((int, int)[])[(50, 1), (40, 2), (50, 3)])
        {
            Client.Models.TeamLeaderboard.TopGlobal = [.. Enumerable.Range(first, count)
                .Select(id => new LeaderboardTeam { ID = $"{id}", TeamName = $"Team {id}!", Rank = $"{id}" })];
            game.Run.Play(.1);
            Assert.Equal((count, first == 1),
                (rows.Items.Count, rows.Object.FindAllBelow<Pane>().Any(pane => pane.Picture.Name == "row-own")));
        }
        game.Tap("Team 3!");
        Assert.Equal("3", Client.Models.TargetTeam!.ID);
    }
}
