using Wemble.Clan;
using Wemble.LocalServices;
using Wemble.Meta;
using Wemble.Ui;
using static Wemble.Tests.Clan.TeamGame;

namespace Wemble.Tests.Clan;

public sealed class TeamLivesTests : IDisposable
{
    readonly TempFolder data = new();
    readonly World world = World.Simulated(new Clock(new RunSetup().StartsAt, TimeZoneInfo.Utc));

    public void Dispose()
    {
        world.Dispose();
        data.Dispose();
    }

    static int WaitingLives => Client.Models.Donations!.Sum(donation => donation.Donors.Count);

    /// <summary>Joins a team, asks it for lives, and opens the inbox half a day later. Returns how many lives wait there.</summary>
    internal static int AskForLivesAndWait(TeamGame game)
    {
        game.Join();
        Assert.Null(game.Await(Client.Donations.RefreshDonations()));
        game.PassMinutes(16);
        Assert.Null(game.Await(Client.Donations.AskForDonation()));
        game.PassMinutes(12 * 60);
        game.OpenInbox();
        return WaitingLives;
    }

    /// <summary>Waits until the newest message of the team is a request for lives, and opens the chat.</summary>
    internal static Message WaitForARequest(TeamGame game)
    {
        game.Join();
        for (; Client.Models.Chat?[0].Kind != MessageKind.LifeRequest; game.PassMinutes(20)) game.Await(Client.Chat.RefreshMessages());
        game.PassMinutes(-20);
        game.Open();
        game.Tap("tab-chat");
        return Client.Models.Chat![0];
    }

    [Fact]
    public void OnlyTheLivesThatFitAreTaken()
    {
        using var game = new TeamGame();
        int waiting = AskForLivesAndWait(game);
        game.Tap("collect");
        Assert.True(game.Hand.Sees(LocalizationTerms.Clan.Error.Inbox.YourHeartsArefullNow));
        Assert.Equal(0, game.RequestsTo("consume"));
        Stock.Heart = 4;
        string garden = GardenStamp.Id;
        game.Tap("collect");
        Assert.Equal((5, waiting - 1), (Stock.Heart, WaitingLives));
        Assert.NotEqual(garden, GardenStamp.Id);  // without a new id, the collected lives would not be saved in the cloud
    }

    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void CollectingLivesWithoutAnAnswerIsSettledOnceAfterARestart(bool wasDone, int collected)
    {
        int waiting;
        using (var game = new TeamGame(world: world, data: data))
        {
            waiting = AskForLivesAndWait(game);
            Stock.Heart = 3;
            world.Faults.Add(new("player/heart/inbox") { Times = 1, IsUnreachable = true });
            world.Faults.Add(new("player/heart/consume") { Times = 1, LosesReply = wasDone, IsUnreachable = !wasDone });
            game.Tap("collect");
            game.Until("it has failed", () => Top is ErrorPopup);
            Assert.Equal(3, Stock.Heart);
        }
        using var again = new TeamGame(world: world, data: data);
        Assert.Equal((3 + collected, waiting - collected), (Stock.Heart, WaitingLives));
        Stock.Heart = 1;
        again.OpenInbox();
        Assert.Equal(1, Stock.Heart);
    }

    [Fact]
    public void GivingALifeCountsAtOnceAndIsRewardedOnceEvenIfTheChatIsRefreshed()
    {
        using var game = new TeamGame();
        int lives = WaitForARequest(game).Sender.DonationsCount, coins = Stock.CurrentCoin;
        Assert.True(game.Hand.Sees($"{lives}/5"));
        game.World.Faults.Add(new("player/heart/donate") { LateSeconds = 1 });
        game.Tap("give", "refresh", "give", "refresh");
        Assert.True(game.Hand.Sees($"{lives + 1}/5"));
        game.Open();
        Assert.Equal((coins + ClanConfig.Hearts.CoinRewardOfHelp, 1), (Stock.CurrentCoin, game.RequestsTo("donate")));
    }

    [Fact]
    public void GivenLifeWhoseAnswerIsLostIsRewardedWhenTheTeamsOpenAgain()
    {
        using var game = new TeamGame();
        WaitForARequest(game);
        int coins = Stock.CurrentCoin;
        game.World.Faults.Add(new("player/info") { IsUnreachable = true, Times = 2 });
        game.World.Faults.Add(new("player/heart/donate") { LosesReply = true, Times = 1 });
        game.Tap("give");
        game.Until("it has failed", () => game.Hand.Sees(LocalizationTerms.Clan.Error.Shared.ServerErrorEncountered));
        game.Tap("give");
        Assert.Equal(coins, Stock.CurrentCoin);
        game.Open();
        game.Open();
        Assert.Equal(coins + ClanConfig.Hearts.CoinRewardOfHelp, Stock.CurrentCoin);
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void FailedLifeCountsAsGivenOnlyIfTheSameTeammateHasGotOneWithoutAnAnswer(bool isSameTeammate, bool isUnreachable)
    {
        using var game = new TeamGame();
        string requester = WaitForARequest(game).Sender.ID;
        int coins = Stock.CurrentCoin;
        var giving = ClanContainer.Current.LifeGiving;
        game.World.Faults.Add(new("player/info") { IsUnreachable = true, Times = 1 });
        game.World.Faults.Add(new("player/heart/donate") { LosesReply = true, Times = 1 });
        Assert.NotNull(game.Await(giving.Give(requester)));
        if (isUnreachable) game.World.Faults.Add(new("player/heart/donate") { IsUnreachable = true, Times = 1 });
        var failure = game.Await(giving.Give(isSameTeammate ? requester : Client.Models.Me.ID));
        Assert.Equal((isSameTeammate, coins + ClanConfig.Hearts.CoinRewardOfHelp), (failure == null, Stock.CurrentCoin));
    }

    [Fact]
    public void LifeCountsAsGivenIfTheSameTeammateHasGotTwoWithoutAnAnswer()
    {
        using var game = new TeamGame();
        string requester = WaitForARequest(game).Sender.ID;
        var giving = ClanContainer.Current.LifeGiving;
        game.World.Faults.Add(new("player/info") { IsUnreachable = true, Times = 1 });
        game.World.Faults.Add(new("player/heart/donate") { LosesReply = true, Times = 2 });
        Assert.NotNull(game.Await(giving.Give(requester)));
        game.World.InTransaction(db => db.Script("delete from team_gifts"));  // as if the teammate had asked again
        Assert.Null(game.Await(giving.Give(requester)));
    }

    [Fact]
    public void AskButtonWorksAfterAWrongClockIsCorrectedWhileTheChatIsOpen()
    {
        using var game = new TeamGame();
        game.Join();
        game.Open();
        game.Tap("tab-chat");
        game.PassMinutes(365 * 24 * 60);
        game.Tap("ask for hearts");
        game.PassMinutes(-365 * 24 * 60);
        game.Run.Play(1);
        game.PassMinutes(361);
        int asked = game.RequestsTo("heart/request");
        game.Tap("ask for hearts");
        Assert.Equal(asked + 1, game.RequestsTo("heart/request"));
    }

    [Theory]
    [InlineData(5)]
    [InlineData(26)]
    public void ServerEndsAWaitThatAWrongClockHasCaused(int hours)
    {
        using var game = new TeamGame();
        bool Waits() => ClanLifeRequestTimeLocalStorage.EndTime > game.Run.Clock.Utc;
        ClanLifeRequestTimeLocalStorage.EndTime = game.Run.Clock.Utc.AddHours(hours);
        Assert.True(Waits());
        game.Open();
        Assert.False(Waits());
        game.PassMinutes(22 * 60);
        game.Open();
        Assert.False(Waits());
    }

    /// <summary>
    /// Another server may offer new hearts under the same id. So if the game can't find out whose server it is, the hearts stay.
    /// </summary>
    [Theory]
    [InlineData(true, 2)]
    [InlineData(false, 0)]
    public void HeartsAreNotCollectedTwiceIfTheServerIsRestoredFromABackup(bool isServerKnown, int removed)
    {
        using var game = new TeamGame();
        int waiting = AskForLivesAndWait(game);
        game.World.InTransaction(db => db.Script("create temp table backup as select * from team_lives"));
        Stock.Heart = 3;
        game.Tap("collect");
        game.World.InTransaction(db => db.Script("delete from team_lives; insert into team_lives select * from backup"));
        Stock.Heart = 0;
        Client.Models.Me = new();  // as after a start
        if (!isServerKnown) game.World.Faults.Add(new("player/info") { IsUnreachable = true });
        game.OpenInbox();
        Assert.Equal((0, waiting - removed), (Stock.Heart, WaitingLives));
    }

    [Fact]
    public void WaitIsStoredEvenIfTheDialogIsClosedAndSurvivesARestart()
    {
        using (var game = new TeamGame(world: world, data: data))
        {
            game.Join();
            game.PassMinutes(15);
            game.Open();
            world.Faults.Add(new("player/heart/request") { LateSeconds = 1 });
            game.Tap("tab-chat", "ask for hearts", "close");
            game.Run.Play(1);
        }
        using var again = new TeamGame(world: world, data: data);
        TranslationUtil.SetPersian();
        Assert.InRange(ClanLifeRequestTimeLocalStorage.EndTime - again.Run.Clock.Utc, TimeSpan.FromMinutes(359), TimeSpan.FromMinutes(360));
    }
}
