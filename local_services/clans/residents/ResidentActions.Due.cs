namespace Wemble.LocalServices;

// Does the planned actions of residents (computer players) when their moment has come.
sealed partial class ResidentActions
{
    // PERF: the chat only shows the newest entries, and residents' requests for lives are closed after some hours. So after a long time
    // without requests, older days are skipped.
    const int MaxDaysOfTalk = 26, MaxDaysOfLifeRequests = 1;

    const int MaxResidentsInPlayersTeam = 8, MaxOpenJoinRequests = 2;

    // Each seed gives other random numbers for the same team and day.
    const int ConversationSeed = 0, LifeRequestSeed = 1, LifeRequestCountSeed = -2;

    /// <summary>
    /// Does all planned actions whose moment has come, in their order. During each action, the context's time is the moment for which it
    /// was planned.
    /// </summary>
    /// <param name="onlyTeam">Null: all teams. Otherwise a team that a player is just joining.</param>
    public void CatchUp(long? onlyTeam = null)
    {
        var now = context.Now;
        int today = Today;  // read before the loop changes context.Now: some actions depend on how many days late they are
        while (true)
        {
            var action = Db.One<PlannedAction>($"""
                select id, team, at, kind, about, text from team_doings
                where at <= {now} and ({onlyTeam} is null or team = {onlyTeam})
                order by at, id limit 1
                """);
            if (action == null) break;
            Db.Run($"delete from team_doings where id = {action.Id}");
            context.Now = action.At;
            Do(action, today, isPlayerJoining: onlyTeam != null);
        }
        context.Now = now;
    }

    void Do(PlannedAction action, int today, bool isPlayerJoining)
    {
        switch (action.Kind)
        {
            case Kind.PlanDay: PlanDay(context.Teams.ById(action.Team)!, day: (int)action.About, today, isPlayerJoining); break;
            case Kind.Say: Say(action.Team, speaker: action.About, action.Text); break;
            case Kind.AskForLives: AskForLives(action.Team); break;
            case Kind.GiveLife: GiveLife(action.Team, request: action.About); break;
            case Kind.CloseLifeRequest: Db.Run($"delete from team_chat where id = {action.About}"); break;
            case Kind.AnswerJoinRequest: AnswerJoinRequest(context.Teams.ById(action.Team)!, player: action.About); break;
            case Kind.JoinTeam: LetNewResidentJoin(context.Teams.ById(action.Team)!); break;
        }
    }

    /// <summary>
    /// Plans what a team's residents say on one day, and when they ask for lives. Also plans the next call of this method, for the next
    /// day. If the team has no players, nothing more is planned.
    /// </summary>
    /// <param name="day">The day to plan. It may already be over, because the server does nothing while no game calls it.</param>
    /// <param name="isPlayerJoining">Whether a player is joining now who isn't in the list of members yet.</param>
    void PlanDay(Team team, int day, int today, bool isPlayerJoining)
    {
        bool hasPlayers = isPlayerJoining || !context.Teams.Members(team.Id).TrueForAll(Person.IsResident);
        if (!hasPlayers) return;

        day = Math.Max(day, today - MaxDaysOfTalk);  // skips days that are too long ago
        Db.Run($"update teams set planned_day = {day} where id = {team.Id}");
        Plan(team.Id, World.Calendar.Midnight(day + 1), Kind.PlanDay, day + 1);
        PlanConversations(team, day);
        if (day >= today - MaxDaysOfLifeRequests) PlanLifeRequests(team, day);  // earlier requests would be closed by now
    }

    void PlanConversations(Team team, int day)
    {
        var conversations = TalkOf(team).OfDay(day);
        foreach (var (i, lines) in conversations.Index())
        {
            double chance = World.SeededRandom(team.Id, day, ConversationSeed, i);
            var start = MomentInPartOfDay(day, part: i, partCount: conversations.Count, chance);
            foreach (var (lineIndex, line) in lines.Index()) PlanToSay(team, start.AddMinutes(lineIndex * 1.5), line);
        }
    }

    void PlanLifeRequests(Team team, int day)
    {
        int count = 2 + (int)(World.SeededRandom(team.Id, day, LifeRequestCountSeed) * 2);  // 2 or 3
        for (int i = 0; i < count; i++)
        {
            double chance = World.SeededRandom(team.Id, day, LifeRequestSeed, i);
            var moment = MomentInPartOfDay(day, part: i, partCount: count, chance);
            Plan(team.Id, moment, Kind.AskForLives);
        }
    }

    /// <summary>Divides the hours of a day into equal parts, and returns a moment in one of them.</summary>
    /// <param name="chance">A random number from 0 to 1, which chooses the moment.</param>
    DateTimeOffset MomentInPartOfDay(int day, int part, int partCount, double chance)
    {
        // Keep the end of the part free, so that a conversation with several lines ends before the next one begins.
        double partsSinceMorning = part + .9 * chance;
        return World.Calendar.Midnight(day).AddHours(MorningHour + (NightHour - MorningHour) * partsSinceMorning / partCount);
    }

    /// <param name="speaker">The resident's id. 0: any resident who isn't a character of the story.</param>
    void Say(long team, long speaker, string term)
    {
        bool CanSay(long id) => speaker == 0 ? context.People.ResidentOf(id).Character == null : id == speaker;
        var speakers = context.Teams.ResidentsIn(team).FindAll(CanSay);
        if (speakers.Count > 1)
        {
            // Don't let the same resident speak twice in a row.
            long lastSpeaker = Db.One<long>(
                $"select person from team_chat where team = {team} and kind = {ChatKind.Conversation} order by id desc limit 1");
            speakers.Remove(lastSpeaker);
        }
        if (speakers.Count == 0) return;
        long chosenSpeaker = ResidentTalk.Pick(speakers, Chance(team, seed: 0));
        context.Chat.Add(team, ChatKind.Conversation, chosenSpeaker, Residents.TranslatableKey(term));
    }

    /// <summary>A resident asks for lives. The other residents give all but the last one, which is left for players.</summary>
    void AskForLives(long team)
    {
        const int askerSeed = 0, endSeed = -1;  // each random choice needs its own seed
        var residents = context.Teams.ResidentsIn(team);
        if (residents.Count == 0) return;
        long request = context.Lives.OpenRequest(team, ResidentTalk.Pick(residents, Chance(team, askerSeed)));

        int livesFromResidents = context.Rules.LivesPerRequest - 1;
        for (int life = 1; life <= livesFromResidents; life++)
            Plan(team, InMinutes(2, 180, Chance(team, seed: life)), Kind.GiveLife, request);
        Plan(team, InMinutes(6 * 60, 8 * 60, Chance(team, endSeed)), Kind.CloseLifeRequest, request);
    }

    void GiveLife(long team, long request)
    {
        long asker = Db.One<long>($"select person from team_chat where id = {request}");
        if (asker == 0) return;  // the request was closed meanwhile
        var donors = context.Lives.Donors(request);
        int leftForPlayers = Person.IsResident(asker) ? 1 : 0;  // if a resident has asked, the last life is left for players to give
        if (donors.Count >= context.Rules.LivesPerRequest - leftForPlayers) return;

        var possibleDonors = context.Teams.ResidentsIn(team).FindAll(id => id != asker && !donors.Contains(id));
        if (possibleDonors.Count > 0) context.Lives.AddLife(request, asker, ResidentTalk.Pick(possibleDonors, Chance(team, seed: 0)));
    }

    void AnswerJoinRequest(Team team, long player)
    {
        if (!context.Joining.Requesters(team).Contains(player)) return;
        if (context.Joining.FindObstacle(team, player) == null) context.Joining.Accept(team, player);
        else context.Joining.Reject(team, player);
    }

    /// <summary>
    /// A resident joins a team that a player has founded, or asks to join if it is private. If no resident can join now, the next one tries
    /// after a change in the team, for example when a member leaves.
    /// </summary>
    void LetNewResidentJoin(Team team)
    {
        int openJoinRequests = context.Joining.Requesters(team).Count(Person.IsResident);
        if (context.Teams.ResidentsIn(team.Id).Count + openJoinRequests >= MaxResidentsInPlayersTeam) return;
        if (team.IsPrivate && openJoinRequests >= MaxOpenJoinRequests) return;

        long newcomer = PickNewcomer(team);
        if (newcomer == 0) return;
        context.Joining.JoinOrRequest(newcomer, team);
        PlanNextArrival(team);
    }

    /// <returns>The id of a random resident who may join the team. 0 if there is none.</returns>
    long PickNewcomer(Team team)
    {
        // Residents who are in a team, or have asked to join one.
        var taken = Db.All<long>($"select person from team_seats union select person from team_chat where kind = {ChatKind.JoinRequest}")
            .ToHashSet();
        var free = World.Residents.All.Select(Person.IdOf).Where(id => !taken.Contains(id));
        var freeInRandomOrder = free.OrderBy(id => Chance(team.Id, seed: (int)id));
        return freeInRandomOrder.FirstOrDefault(id => context.Joining.FindObstacle(team, id) == null);
    }
}
