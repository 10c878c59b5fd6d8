namespace Wemble.LocalServices;

sealed partial class ResidentDoings
{
    // PERF: older talk would fall out of the chat anyway, and older requests for lives are closed again.
    const int DaysOfTalk = 26, DaysOfAsking = 1;

    /// <summary>Up to which moment the residents are catching up.</summary>
    DateTimeOffset until;

    /// <summary>
    /// Does all that is due, each thing as if at its own moment. What is done may wake a team, which then catches up by itself before the
    /// others go on.
    /// </summary>
    /// <param name="only">One team that has just woken; the others are up to date or under way.</param>
    public void CatchUp(long? only = null)
    {
        var now = house.Now;
        var outerUntil = until;
        until = now;
        while (true)
        {
            var doing = Db.One<Doing>($"""
                select id, team, at, kind, about, text from team_doings where at <= {now} and team = coalesce({only}, team) order by at, id limit 1
                """);
            if (doing == null) break;
            Db.Run($"delete from team_doings where id = {doing.Id}");
            house.Now = doing.At;
            Do(doing, isAwaited: only != null);
        }
        house.Now = now;
        until = outerUntil;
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

    /// <summary>Plans what a team says and asks for on one day, and the planning of the next.</summary>
    /// <param name="isAwaited">A player is just sitting down.</param>
    void PlanDay(Team team, int day, bool isAwaited)
    {
        bool hasPlayers = isAwaited || !house.Teams.Members(team.Id).TrueForAll(Person.IsResident);
        if (!hasPlayers) return;
        int last = World.Calendar.Day(until);
        day = Math.Max(day, last - DaysOfTalk);
        Db.Run($"update teams set planned_day = {day} where id = {team.Id}");
        Plan(team.Id, World.Calendar.Midnight(day + 1), Kind.PlanDay, day + 1);

        // Each has a stretch of the day to itself, with room at its end for an exchange.
        DateTimeOffset Moment(int i, int count, int of) =>
            World.Calendar.Midnight(day).AddHours(WakesAt + (SleepsAt - WakesAt) * (i + .9 * World.Chance(team.Id, day, of, i)) / count);

        var talk = TalkOf(team).OfDay(day);
        foreach (var (i, lines) in talk.Index())
        {
            var start = Moment(i, talk.Count, 0);
            foreach (var (turn, line) in lines.Index()) Say(team, start.AddMinutes(turn * 1.5), line);
        }

        if (day < last - DaysOfAsking) return;
        int asks = 2 + (int)(World.Chance(team.Id, day, -2) * 2);
        for (int i = 0; i < asks; i++) Plan(team.Id, Moment(i, asks, 1), Kind.Ask);
    }

    /// <param name="speaker">0: any of the townsfolk, of whom nobody speaks twice in a row.</param>
    void Speak(long team, long speaker, string term)
    {
        var speakers = house.Teams.ResidentsIn(team).FindAll(id => speaker == 0 ? house.People.ResidentOf(id).Who == null : id == speaker);
        if (speakers.Count > 1)
        {
            long last = Db.One<long>($"select person from team_chat where team = {team} and kind = {ChatKind.Conversation} order by id desc limit 1");
            speakers.Remove(last);
        }
        if (speakers.Count == 0) return;
        house.Chat.Add(team, ChatKind.Conversation, ResidentTalk.Pick(speakers, Chance(team, 0)), Residents.Says(term));
    }

    void AskForLives(long team)
    {
        var residents = house.Teams.ResidentsIn(team);
        if (residents.Count == 0) return;
        long request = house.Lives.Open(team, ResidentTalk.Pick(residents, Chance(team, 0)));
        for (int life = 1; life < house.Rules.LivesARequest; life++) Plan(team, InMinutes(2, 180, Chance(team, life)), Kind.Give, request);
        Plan(team, InMinutes(6 * 60, 8 * 60, Chance(team, -1)), Kind.StopAsking, request);
    }

    /// <summary>A resident's last life is left to the players.</summary>
    void Give(long team, long request)
    {
        long asker = Db.One<long>($"select person from team_chat where id = {request}");
        if (asker == 0) return;  // it was withdrawn
        var donors = house.Lives.Donors(request);
        int leftToPlayers = Person.IsResident(asker) ? 1 : 0;
        if (donors.Count >= house.Rules.LivesARequest - leftToPlayers) return;

        var willing = house.Teams.ResidentsIn(team).FindAll(id => id != asker && !donors.Contains(id));
        if (willing.Count > 0) house.Lives.Give(request, asker, ResidentTalk.Pick(willing, Chance(team, 0)));
    }

    void LetIn(Team team, long player)
    {
        if (!house.Joining.Askers(team).Contains(player)) return;
        if (house.Joining.Obstacle(team, player) == null) house.Joining.Accept(team, player);
        else house.Joining.Reject(team, player);
    }

    /// <summary>
    /// A resident who sits nowhere comes to a founded team. Where there is no room the visits end, until something changes in the team.
    /// </summary>
    void Arrive(Team team)
    {
        int atTheDoor = house.Joining.Askers(team).Count(Person.IsResident);
        if (house.Teams.ResidentsIn(team.Id).Count + atTheDoor >= MostInAFoundedTeam) return;
        if (team.IsPrivate && atTheDoor >= MostAtTheDoor) return;

        var taken = Db.All<long>($"select person from team_seats union select person from team_chat where kind = {ChatKind.JoinRequest}")
            .ToHashSet();
        var free = World.Residents.All.Select(Person.IdOf).Where(id => !taken.Contains(id)).OrderBy(id => Chance(team.Id, (int)id));
        long comer = free.FirstOrDefault(id => house.Joining.Obstacle(team, id) == null);
        if (comer == 0) return;
        house.Joining.Ask(comer, team);
        Invite(team);
    }
}
