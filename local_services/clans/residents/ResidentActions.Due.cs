namespace Wemble.LocalServices;

sealed partial class ResidentActions
{
    // PERF: the chat only shows the newest entries, and residents' requests for lives are closed after some hours. So after a long time
    // without requests, older days are skipped.
    const int MaxDaysOfTalk = 26, MaxDaysOfLifeRequests = 1;

    /// <summary>
    /// <see cref="CatchUp"/> does the actions that are planned until this time. Meanwhile the context's time is that of the current action.
    /// </summary>
    DateTimeOffset catchUpEnd;

    /// <summary>
    /// Does all planned actions whose moment has come, in their order. During each action, the context's time is the moment for which it
    /// was planned.
    /// </summary>
    /// <param name="onlyTeam">Null: all teams. Otherwise a team that a player is just joining.</param>
    public void CatchUp(long? onlyTeam = null)
    {
        var end = context.Now;

        // An action below may let a player join a team, and TeamJoining then calls this method again for that team. At its end, the inner
        // call restores the value of the outer one.
        var endOfOuterCall = catchUpEnd;
        catchUpEnd = end;  // for PlanDay, because context.Now changes with each action
        while (true)
        {
            var action = Db.One<PlannedAction>($"""
                select id, team, at, kind, about, text from team_doings where at <= {end} and team = coalesce({onlyTeam}, team) order by at, id limit 1
                """);
            if (action == null) break;
            Db.Run($"delete from team_doings where id = {action.Id}");
            context.Now = action.At;
            Do(action, isPlayerJoining: onlyTeam != null);
        }
        context.Now = end;
        catchUpEnd = endOfOuterCall;
    }

    void Do(PlannedAction action, bool isPlayerJoining)
    {
        switch (action.Kind)
        {
            case Kind.PlanDay: PlanDay(context.Teams.ById(action.Team)!, day: (int)action.About, isPlayerJoining); break;
            case Kind.Say: Say(action.Team, speaker: action.About, action.Text); break;
            case Kind.AskForLives: AskForLives(action.Team); break;
            case Kind.GiveLife: GiveLife(action.Team, request: action.About); break;
            case Kind.CloseLifeRequest: Db.Run($"delete from team_chat where id = {action.About}"); break;
            case Kind.AnswerJoinRequest: AnswerJoinRequest(context.Teams.ById(action.Team)!, player: action.About); break;
            case Kind.JoinTeam: LetNewResidentJoin(context.Teams.ById(action.Team)!); break;
        }
    }

    /// <summary>
    /// Plans what a team's residents (simulated players) say on one day, and when they ask for lives. Also plans the next call of this
    /// method, for the next day. If the team has no players, nothing more is planned.
    /// </summary>
    /// <param name="isPlayerJoining">Whether a player is joining now who isn't in the list of members yet.</param>
    void PlanDay(Team team, int day, bool isPlayerJoining)
    {
        bool hasPlayers = isPlayerJoining || !context.Teams.Members(team.Id).TrueForAll(Person.IsResident);
        if (!hasPlayers) return;

        // If no game has called the server for a long time, the oldest days are skipped.
        int lastDay = World.Calendar.Day(catchUpEnd);
        day = Math.Max(day, lastDay - MaxDaysOfTalk);
        Db.Run($"update teams set planned_day = {day} where id = {team.Id}");
        Plan(team.Id, World.Calendar.Midnight(day + 1), Kind.PlanDay, day + 1);

        // Divides the hours of the day into equal parts, and returns a random moment in one of them. It isn't at the very end of the part,
        // so that a conversation with several lines ends before the next one begins.
        DateTimeOffset MomentInPart(int part, int partCount, int purpose)
        {
            double partsSinceMorning = part + .9 * World.Chance(team.Id, day, purpose, part);
            return World.Calendar.Midnight(day).AddHours(FirstHour + (NightHour - FirstHour) * partsSinceMorning / partCount);
        }

        var conversations = TalkOf(team).OfDay(day);
        foreach (var (i, lines) in conversations.Index())
        {
            var start = MomentInPart(i, conversations.Count, purpose: 0);
            foreach (var (lineIndex, line) in lines.Index()) PlanToSay(team, start.AddMinutes(lineIndex * 1.5), line);
        }

        if (day < lastDay - MaxDaysOfLifeRequests) return;  // requests from such an early day would be closed by now

        // 2 or 3 requests. Nothing else on this day uses -2, so this random number is independent of the others.
        int requestCount = 2 + (int)(World.Chance(team.Id, day, -2) * 2);
        for (int i = 0; i < requestCount; i++) Plan(team.Id, MomentInPart(i, requestCount, purpose: 1), Kind.AskForLives);
    }

    /// <param name="speaker">The resident's id. 0: any resident who isn't a character of the story.</param>
    void Say(long team, long speaker, string term)
    {
        bool CanSay(long id) => speaker == 0 ? context.People.ResidentOf(id).Character == null : id == speaker;
        var speakers = context.Teams.ResidentsIn(team).FindAll(CanSay);
        if (speakers.Count > 1)
        {
            // Don't let the same resident speak twice in a row.
            long lastSpeaker =
                Db.One<long>($"select person from team_chat where team = {team} and kind = {ChatKind.Conversation} order by id desc limit 1");
            speakers.Remove(lastSpeaker);
        }
        if (speakers.Count == 0) return;
        long chosenSpeaker = ResidentTalk.Pick(speakers, Chance(team, purpose: 0));
        context.Chat.Add(team, ChatKind.Conversation, chosenSpeaker, Residents.TranslatableText(term));
    }

    /// <summary>
    /// A resident asks for lives. The other residents give some of them, and the request is closed after six to eight hours.
    /// </summary>
    void AskForLives(long team)
    {
        var residents = context.Teams.ResidentsIn(team);
        if (residents.Count == 0) return;
        long request = context.Lives.OpenRequest(team, ResidentTalk.Pick(residents, Chance(team, purpose: 0)));

        // The last life is left for players to give. Each purpose gives another random number: 0 has chosen who asks, 1, 2 and so on are
        // for the moments of the lives, and -1 is for the end of the request.
        for (int life = 1; life < context.Rules.LivesPerRequest; life++)
            Plan(team, InMinutes(2, 180, Chance(team, purpose: life)), Kind.GiveLife, request);
        Plan(team, InMinutes(6 * 60, 8 * 60, Chance(team, purpose: -1)), Kind.CloseLifeRequest, request);
    }

    /// <summary>A resident gives a life. If a resident has asked, the last life is left for players to give.</summary>
    void GiveLife(long team, long request)
    {
        long asker = Db.One<long>($"select person from team_chat where id = {request}");
        if (asker == 0) return;  // the request was closed meanwhile
        var donors = context.Lives.Donors(request);
        int leftForPlayers = Person.IsResident(asker) ? 1 : 0;
        if (donors.Count >= context.Rules.LivesPerRequest - leftForPlayers) return;

        var possibleDonors = context.Teams.ResidentsIn(team).FindAll(id => id != asker && !donors.Contains(id));
        if (possibleDonors.Count > 0) context.Lives.AddLife(request, asker, ResidentTalk.Pick(possibleDonors, Chance(team, purpose: 0)));
    }

    void AnswerJoinRequest(Team team, long player)
    {
        if (!context.Joining.Requesters(team).Contains(player)) return;
        if (context.Joining.FindObstacle(team, player) == null) context.Joining.Accept(team, player);
        else context.Joining.Reject(team, player);
    }

    /// <summary>
    /// A resident without a team joins a team that a player has founded, or asks to join if it is private. Then the next arrival is
    /// planned. If nobody can join, no further one is planned until the team changes, see <see cref="PlanNextArrival"/>.
    /// </summary>
    void LetNewResidentJoin(Team team)
    {
        int openRequests = context.Joining.Requesters(team).Count(Person.IsResident);
        if (context.Teams.ResidentsIn(team.Id).Count + openRequests >= MaxResidentsInPlayersTeam) return;
        if (team.IsPrivate && openRequests >= MaxOpenRequests) return;

        // Residents who are in a team, or have asked to join one.
        var taken = Db.All<long>($"select person from team_seats union select person from team_chat where kind = {ChatKind.JoinRequest}")
            .ToHashSet();
        var free = World.Residents.All.Select(Person.IdOf).Where(id => !taken.Contains(id));
        var freeInRandomOrder = free.OrderBy(id => Chance(team.Id, purpose: (int)id));
        long newcomer = freeInRandomOrder.FirstOrDefault(id => context.Joining.FindObstacle(team, id) == null);
        if (newcomer == 0) return;
        context.Joining.JoinOrRequest(newcomer, team);
        PlanNextArrival(team);  // needed after a request. If the resident has joined, the next arrival is planned already
    }
}
