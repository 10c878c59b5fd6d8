using System.Text.Json.Nodes;
using static Wemble.Tests.LocalServices.TeamServer;

namespace Wemble.Tests.LocalServices;

public sealed class TeamResidentsTests : IDisposable
{
    const int Hour = 60, Day = 24 * Hour;

    readonly TeamServer town = new();

    public void Dispose() => town.Dispose();

    static string Describe(JsonNode line) =>
        $"{line["created_time"]} {line["type"]} {line["owner"]!["id"]} {line["message"]} {line["owner"]!["donors"]!.ToJsonString()}";

    [Theory]
    [InlineData(14, Tea)]
    [InlineData(14, null)]
    [InlineData(29, Tea)]
    public void ChatOfATeamIsTheSameHoweverOftenThePlayerLooks(int days, string? team)
    {
        string[] ChatAfter(int looks)
        {
            using var own = new TeamServer();
            var me = own.Player("Sara");
            if (team == null) me.FoundTeam("Birds");
            else me.Join(team);
            for (int i = 0; i < looks; i++)
            {
                own.PassMinutes(days * Day / (double)looks);
                me.Get("team/info/");
            }
            return [.. me.Chat().Select(Describe), me.Get("team/info/").Text];
        }
        string[] once = ChatAfter(1);
        Assert.InRange(once.Length, 50, 101);
        Assert.Equal(once, ChatAfter(120));
    }

    [Theory]
    [InlineData(Tea)]
    [InlineData("11")]
    public void TeamWritesFourToSixMessagesADayAndRepeatsNoneWithinFiveDays(string team)
    {
        var me = town.Player("Sara");
        me.Join(team);
        town.PassMinutes(2);
        Assert.Contains(me.Chat("Conversation"), line => ((string)line["message"]!).Contains("Hello"));
        town.PassMinutes(14 * Hour - 2);
        var seen = me.Chat().Select(line => (string)line["_id"]!).ToHashSet();
        var lastSaid = new Dictionary<string, int>();
        for (int day = 0; day < 14; day++)
        {
            town.PassMinutes(Day);
            JsonNode[] today = [.. me.Chat("Conversation").Where(line => seen.Add((string)line["_id"]!))];
            Assert.All(today, line => Assert.InRange((string)line["created_time"]!, "08:00", "22:59"));
            string[] terms = [.. today.Select(line => (string)line["message"]!).Where(term => !term.Contains("/Scene/")
                || term.EndsWith('1'))];
            Assert.InRange(terms.Length, 4, 6);
            Assert.All(terms, term => Assert.True(day - lastSaid.GetValueOrDefault(term, -6) > 5, term));
            foreach (string term in terms) lastSaid[term] = day;
        }
    }

    [Theory]
    [InlineData(1, 3, 5)]
    [InlineData(15, 2, 2)]
    public void LivesComeAtAHumanPace(int afterHours, int least, int most)
    {
        var me = town.Player("Sara");
        me.Join(Tea);
        town.PassMinutes(afterHours * Hour);
        me.PostOk("player/heart/request/");
        Assert.Equal(0, me.Lives);
        town.PassMinutes(2);
        Assert.Equal(1, me.Lives);
        town.PassMinutes(38);
        Assert.InRange(me.Lives, least, most);
        town.PassMinutes(8 * Hour);
        Assert.InRange(me.Lives, 3, 5);
    }

    [Theory]
    [InlineData(20)]
    [InlineData(-365)]
    public void TeamStillTalksAndGivesLivesAfterAWrongClock(int days)
    {
        var sara = town.Player("Sara");
        sara.Join(Tea);
        town.PassMinutes(Hour);
        foreach (int wrong in (int[])[days, -days])
        {
            town.PassMinutes(wrong * Day);
            sara.Post("player/heart/request/");
            town.PassMinutes(10);
        }
        int last = int.Parse((string)sara.Chat()[0]["_id"]!);
        town.PassMinutes(30 * Hour);
        sara.PostOk("player/heart/request/");
        town.PassMinutes(Hour);
        Assert.True(sara.Lives >= 2);
        Assert.Contains(sara.Chat("Conversation"), line => int.Parse((string)line["_id"]!) > last);
        Assert.Contains(sara.Chat("LifeRequest"), line => (string)line["owner"]!["id"]! != sara.Id);
    }

    [Fact]
    public void ResidentsLeaveTheLastLifeToThePlayerAndThankForIt()
    {
        var me = town.Player("Sara");
        me.Join("11");
        JsonNode? Waiting() => me.Chat("LifeRequest").FirstOrDefault(line => (int)line["owner"]!["donation_count"]! == 4);
        for (int hour = 0; hour < 24 && Waiting() == null; hour++) town.PassMinutes(Hour);
        me.PostOk("player/heart/donate/", new { player_id = (string)Waiting()!["owner"]!["id"]! });
        town.PassMinutes(2);
        Assert.Contains(me.Chat("Conversation"), line => ((string)line["message"]!).Contains("Thanks"));
        Assert.Equal(1, (int)me.Get("player/info/").Json["help_points"]!);
    }

    [Fact]
    public void PlayersMessagesGetOneReplyAnHour()
    {
        var me = town.Player("Sara");
        me.Join(Tea);
        for (int i = 0; i < 10; i++, town.PassMinutes(5)) me.PostOk("chat/", new { message = "Anybody?" });
        Assert.Single(me.Chat(), line => ((string)line["message"]!).Contains("Nod"));
    }

    [Fact]
    public void ResidentLeaderAcceptsPlayersWithinTenMinutes()
    {
        var me = town.Player("Sara");
        Assert.Equal((201, ""), (me.Join(Owls), me.Get("team/info/").Text));
        town.PassMinutes(10);
        Assert.Equal(Owls, me.Get("team/info/").StringAt("id"));
    }

    [Fact]
    public void OpenJoinRequestsAreNewerThanTheOldConversation()
    {
        var guests = new List<Member>();
        Member? first = null;
        for (; first == null; town.PassMinutes(.25))
        {
            guests.Add(town.Player($"P{guests.Count}"));
            guests[^1].Join(Owls);
            first = guests.Find(guest => guest.Get("team/info/").Text != "");
        }
        string[] kinds = [.. first.Chat().Select(line => (string)line["type"]!)];
        Assert.DoesNotContain("JoinRequest", kinds.SkipWhile(kind => kind != "Conversation"));
    }

    [Fact]
    public void EachResidentWhoJoinsGivesALifeToAFounderWhoAskedBefore()
    {
        var founder = town.Player("Sara");
        string team = founder.FoundTeam("Birds");
        founder.PostOk("player/heart/request/");
        town.PassMinutes(4 * Hour);
        Assert.Equal((2, 1), (founder.List($"team/{team}/members/", "players").Length, founder.Lives));
    }

    [Fact]
    public void EightResidentsJoinANewTeamAndLeaveWhenPlayersNeedTheirPlaces()
    {
        var founder = town.Player("Sara");
        string team = founder.FoundTeam("Birds");
        town.PassMinutes(5 * Day);
        Assert.Equal(9, founder.List($"team/{team}/members/", "players").Length);
        for (int i = 0; i < 29; i++) town.Player($"P{i}").Join(team);
        Assert.DoesNotContain(founder.List($"team/{team}/members/", "players"), one => ((string)one["id"]!).StartsWith('r'));
        Assert.EndsWith("Full", town.Player("Late").Post("team/request/join/", new { team_id = team }).StringAt("term"));
    }
}
