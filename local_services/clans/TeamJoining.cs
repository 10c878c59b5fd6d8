namespace Wemble.LocalServices;

/// <summary>Coming into a team and going out of it. A request to join is a line of the team's chat.</summary>
sealed class TeamJoining(TeaHouse house)
{
    const int Joined = 200, Requested = 201, MostSuggested = 20;

    public static readonly TimeSpan BanLasts = TimeSpan.FromDays(1);

    Db Db => house.Db;

    public object Suggested(long me)
    {
        long? own = house.Teams.Of(me)?.Id;
        return new { teams = house.Teams.All().Where(team => team.Id != own && Obstacle(team, me) == null).Take(MostSuggested)
            .Select(house.Teams.Record).ToList() };
    }

    public object Pending(long me) => new { players = Askers(house.Teams.LedBy(me)).ConvertAll(house.People.Record) };

    public List<long> Askers(Team team) =>
        Db.All<long>($"select person from team_chat where team = {team.Id} and kind = {ChatKind.JoinRequest} order by id");

    /// <summary>Why they can't come in; null if they can.</summary>
    public Refusal? Obstacle(Team team, long person)
    {
        bool isBanned = Db.Any($"select 1 from team_bans where team = {team.Id} and person = {person} and until > {house.Now}");
        if (isBanned) return TeaHouse.No(403, "KeptOut");
        if (house.People.Level(person) < team.MinLevel) return TeaHouse.No(403, "LevelTooLow");
        if (!HasSeatFor(team, person)) return TeaHouse.No(409, "Full");
        return null;
    }

    bool IsFull(Team team) => house.Teams.Members(team.Id).Count >= house.Rules.Seats;

    /// <summary>In a founded team a resident gets up for a player.</summary>
    bool HasSeatFor(Team team, long person)
    {
        if (!IsFull(team)) return true;
        return team.IsFounded && !Person.IsResident(person) && house.Teams.ResidentsIn(team.Id).Count > 0;
    }

    /// <summary>Joins an open team at once, and leaves a request at a private one.</summary>
    /// <returns>The code for which of the two it was.</returns>
    public int Ask(long person, Team team)
    {
        if (house.Teams.Of(person) != null) throw TeaHouse.No(409, "AlreadyInTeam");
        var refusal = Obstacle(team, person);
        if (refusal != null) throw refusal;
        if (!team.IsPrivate)
        {
            Seat(team, person);
            // Coming back makes no wait shorter.
            if (house.Lives.WaitLeft(person) < house.Rules.FirstWait) house.Lives.SetWait(person, house.Rules.FirstWait);
            return Joined;
        }
        if (Askers(team).Contains(person)) throw TeaHouse.No(409, "AlreadyAsked");
        house.Chat.Add(team.Id, ChatKind.JoinRequest, person);
        if (Person.IsResident(team.Owner)) house.Residents.ConsiderLettingIn(team, person);
        return Requested;
    }

    public void Accept(Team team, long person)
    {
        TakeRequest(team, person);
        if (!HasSeatFor(team, person)) throw TeaHouse.No(409, "Full");
        Seat(team, person);
    }

    public void Reject(Team team, long person)
    {
        TakeRequest(team, person);
        house.Residents.Invite(team);
    }

    void TakeRequest(Team team, long person)
    {
        int taken = Db.Run($"delete from team_chat where team = {team.Id} and kind = {ChatKind.JoinRequest} and person = {person}");
        if (taken == 0) throw TeaHouse.No(404, "NoSuchPlayer");
    }

    public void Seat(Team team, long person)
    {
        if (!Person.IsResident(person)) house.Residents.Wake(team);
        if (IsFull(team)) Unseat(team, house.Teams.ResidentsIn(team.Id)[^1], ChatKind.Leave);
        Db.Run($"delete from team_chat where person = {person} and kind = {ChatKind.JoinRequest}");
        Db.Run($"insert into team_seats (person, team) values ({person}, {team.Id})");
        if (person != team.Owner) house.Chat.Add(team.Id, ChatKind.Join, person);
        if (!Person.IsResident(person)) house.Residents.Greet(team);
        else house.Residents.HelpOnArriving(team);
        house.Residents.Invite(team);
    }

    public void Kick(Team team, long person)
    {
        if (person == team.Owner || house.Teams.Of(person)?.Id != team.Id) throw TeaHouse.No(404, "NoSuchPlayer");
        Unseat(team, person, ChatKind.Kick);
        Db.Run($"insert or replace into team_bans values ({team.Id}, {person}, {house.Now + BanLasts})");
    }

    public void Leave(Team team, long me)
    {
        Unseat(team, me, ChatKind.Leave);
        if (team.Owner != me) return;

        // The player of longest standing leads on. Residents alone don't keep a founded team.
        var players = house.Teams.Members(team.Id).FindAll(member => !Person.IsResident(member));
        if (players.Count > 0) Db.Run($"update teams set owner = {players[0]} where id = {team.Id}");
        else Db.Run($"delete from teams where id = {team.Id}");
    }

    void Unseat(Team team, long person, ChatKind notice)
    {
        Db.Run($"delete from team_seats where person = {person}");
        house.Lives.Withdraw(person);
        house.Chat.Add(team.Id, notice, person);
        house.Residents.Invite(team);
    }
}
