namespace Wemble.LocalServices;

sealed partial class ResidentDoings
{
    // PERF: older talk would fall out of the chat anyway, and older requests for lives are closed again.
    const int DaysOfTalk = 26, DaysOfAsking = 1;

    DateTimeOffset until;

    /// <param name="only">One team that has just woken; the others are up to date or under way.</param>
    public void CatchUp(long? only = null)
    {
        var (now, outer) = (house.Now, until);
        until = now;
        while (Db.One<Doing>($"select id, team, at, kind, about, text from team_doings where at <= {now} and team = coalesce({only}, team) order by at, id limit 1") is { } doing)
        {
            Db.Run($"delete from team_doings where id = {doing.Id}");
            house.Now = doing.At;
            Do(doing, isAwaited: only != null);
        }
        (house.Now, until) = (now, outer);
    }

    void Do(Doing doing, bool isAwaited)
    {
        switch (doing.Kind)
        {
            case Kind.PlanDay: PlanDay(house.Teams.ById(doing.Team)!, (int)doing.About, isAwaited); break;
            case Kind.Say: Speak(doing.Team, doing.About, doing.Text); break;
            case Kind.Ask: AskForLives(doing.Team); break;
            case Kind.Give: Give(doing.Team, doing.About); break;
            case Kind.StopAsking: Db.Run($"delete from team_chat where id = {doing.About}"); break;
            case Kind.LetIn: LetIn(house.Teams.ById(doing.Team)!, doing.About); break;
            case Kind.Arrive: Arrive(house.Teams.ById(doing.Team)!); break;
        }
    }

    /// <param name="isAwaited">A player is just sitting down.</param>
    void PlanDay(Team team, int day, bool isAwaited)
    {
        if (!isAwaited && house.Teams.Members(team.Id).TrueForAll(Person.IsResident)) return;
        int last = World.Calendar.Day(until);
        day = Math.Max(day, last - DaysOfTalk);
        Db.Run($"update teams set planned_day = {day} where id = {team.Id}");
        Plan(team.Id, World.Calendar.Midnight(day + 1), Kind.PlanDay, day + 1);

        // Each has a stretch of the day to itself, with room at its end for an exchange.
        DateTimeOffset Moment(int i, int count, int of) =>
            World.Calendar.Midnight(day).AddHours(WakesAt + (SleepsAt - WakesAt) * (i + .9 * World.Chance(team.Id, day, of, i)) / count);

        var talk = TalkOf(team).OfDay(day);
        foreach (var (i, lines) in talk.Index())
            foreach (var (turn, line) in lines.Index()) Say(team, Moment(i, talk.Count, 0).AddMinutes(turn * 1.5), line);
        int asks = day < last - DaysOfAsking ? 0 : 2 + (int)(World.Chance(team.Id, day, -2) * 2);
        for (int i = 0; i < asks; i++) Plan(team.Id, Moment(i, asks, 1), Kind.Ask);
    }

    /// <summary>Of the townsfolk, nobody speaks twice in a row.</summary>
    void Speak(long team, long speaker, string term)
    {
        var speakers = house.Teams.ResidentsIn(team).FindAll(id => speaker == 0 ? house.People.ResidentOf(id).Who == null : id == speaker);
        if (speakers.Count > 1) speakers.Remove(Db.One<long>($"select person from team_chat where team = {team} and kind = {ChatKind.Conversation} order by id desc limit 1"));
        if (speakers.Count > 0) house.Chat.Add(team, ChatKind.Conversation, ResidentTalk.Pick(speakers, Chance(team, 0)), Residents.Says(term));
    }

    void AskForLives(long team)
    {
        if (house.Teams.ResidentsIn(team) is not { Count: > 0 } residents) return;
        long request = house.Lives.Open(team, ResidentTalk.Pick(residents, Chance(team, 0)));
        for (int life = 1; life < house.Rules.LivesARequest; life++) Plan(team, InMinutes(2, 180, Chance(team, life)), Kind.Give, request);
        Plan(team, InMinutes(6 * 60, 8 * 60, Chance(team, -1)), Kind.StopAsking, request);
    }

    /// <summary>A resident's last life is left to the players.</summary>
    void Give(long team, long request)
    {
        long asker = Db.One<long>($"select person from team_chat where id = {request}");
        var donors = house.Lives.Donors(request);
        if (asker == 0 || donors.Count >= house.Rules.LivesARequest - (Person.IsResident(asker) ? 1 : 0)) return;
        var willing = house.Teams.ResidentsIn(team).FindAll(id => id != asker && !donors.Contains(id));
        if (willing.Count > 0) house.Lives.Give(request, asker, ResidentTalk.Pick(willing, Chance(team, 0)));
    }

    void LetIn(Team team, long player)
    {
        if (!house.Joining.Askers(team).Contains(player)) return;
        if (house.Joining.Obstacle(team, player) == null) house.Joining.Accept(team, player);
        else house.Joining.Reject(team, player);
    }

    /// <summary>Where there is no room the visits end, until something changes in the team.</summary>
    void Arrive(Team team)
    {
        int atTheDoor = house.Joining.Askers(team).Count(Person.IsResident);
        if (house.Teams.ResidentsIn(team.Id).Count + atTheDoor >= MostInAFoundedTeam || (team.IsPrivate && atTheDoor >= MostAtTheDoor)) return;
        var taken = Db.All<long>($"select person from team_seats union select person from team_chat where kind = {ChatKind.JoinRequest}").ToHashSet();
        var free = World.Residents.All.Select(Person.IdOf).Where(id => !taken.Contains(id)).OrderBy(id => Chance(team.Id, (int)id));
        long comer = free.FirstOrDefault(id => house.Joining.Obstacle(team, id) == null);
        if (comer == 0) return;
        house.Joining.Ask(comer, team);
        Invite(team);
    }
}
