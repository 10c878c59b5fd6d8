namespace Wemble.LocalServices;

/// <summary>Adds members to teams and removes them. A request to join is stored as an entry of the team's chat.</summary>
sealed class TeamJoining(TeamContext context)
{
    // The codes that the game expects in the reply to a request to join.
    const int JoinedCode = 200, RequestedCode = 201;
    const int MaxSuggestions = 20;

    /// <summary>How long a removed member can't join the same team again.</summary>
    public static readonly TimeSpan BanTime = TimeSpan.FromDays(1);

    Db Db => context.Db;

    /// <summary>Teams that the player could join now.</summary>
    public object Suggested(long player)
    {
        long? ownId = context.Teams.Of(player)?.Id;
        var teams = context.Teams.All().Where(team => team.Id != ownId && FindObstacle(team, player) == null).Take(MaxSuggestions);
        return new { teams = teams.Select(context.Teams.Describe).ToList() };
    }

    /// <summary>The players who have asked to join the team that this player leads.</summary>
    public object Pending(long player) =>
        new { players = Requesters(context.Teams.RequireLedBy(player)).ConvertAll(context.People.Describe) };

    /// <summary>Everybody who has asked to join this team.</summary>
    public List<long> Requesters(Team team) =>
        Db.All<long>($"select person from team_chat where team = {team.Id} and kind = {ChatKind.JoinRequest} order by id");

    /// <returns>Why this person can't join the team. Null if they can.</returns>
    public Refusal? FindObstacle(Team team, long person)
    {
        bool isBanned = Db.Any($"select 1 from team_bans where team = {team.Id} and person = {person} and until > {context.Now}");
        if (isBanned) return TeamContext.NewRefusal(403, "KeptOut");
        if (context.People.Level(person) < team.MinLevel) return TeamContext.NewRefusal(403, "LevelTooLow");
        if (!HasRoomFor(team, person)) return TeamContext.NewRefusal(409, "Full");
        return null;
    }

    bool IsFull(Team team) => context.Teams.Members(team.Id).Count >= context.Rules.MaxMembers;

    /// <summary>A full team that a player has founded still has room for a player, if a resident can leave it.</summary>
    bool HasRoomFor(Team team, long person)
    {
        if (!IsFull(team)) return true;
        return team.IsFoundedByPlayer && !Person.IsResident(person) && context.Teams.ResidentsIn(team.Id).Count > 0;
    }

    /// <summary>Joins a public team at once. For a private team, a request is stored, which the leader has to accept.</summary>
    /// <returns>The code that tells the game which of the two has happened.</returns>
    public int JoinOrRequest(long person, Team team)
    {
        if (context.Teams.Of(person) != null) throw TeamContext.NewRefusal(409, "AlreadyInTeam");
        var refusal = FindObstacle(team, person);
        if (refusal != null) throw refusal;
        if (!team.IsPrivate)
        {
            AddMember(team, person);
            // New members have to wait before they can ask for lives. A longer wait stays, or players could shorten it by leaving the team
            // and joining again.
            var wait = context.Rules.WaitAfterJoining;
            if (context.Lives.WaitLeft(person) < wait) context.Lives.SetWait(person, wait);
            return JoinedCode;
        }
        if (Requesters(team).Contains(person)) throw TeamContext.NewRefusal(409, "AlreadyAsked");
        context.Chat.Add(team.Id, ChatKind.JoinRequest, person);
        bool isLedByResident = Person.IsResident(team.Leader);  // residents are computer players
        if (isLedByResident) context.ResidentActions.PlanAnswerToJoinRequest(team, person);
        return RequestedCode;
    }

    public void Accept(Team team, long person)
    {
        RemoveRequest(team, person);
        if (!HasRoomFor(team, person)) throw TeamContext.NewRefusal(409, "Full");
        AddMember(team, person);
    }

    public void Reject(Team team, long person)
    {
        RemoveRequest(team, person);
        context.ResidentActions.PlanNextArrival(team);
    }

    void RemoveRequest(Team team, long person)
    {
        int removed = Db.Run($"delete from team_chat where team = {team.Id} and kind = {ChatKind.JoinRequest} and person = {person}");
        if (removed == 0) throw TeamContext.NewRefusal(404, "NoSuchPlayer");
    }

    /// <summary>
    /// Adds a member. Call this only if <see cref="HasRoomFor"/> is true. That can be so for a full team too: then the resident (computer
    /// player) who joined last leaves it.
    /// </summary>
    public void AddMember(Team team, long person)
    {
        bool isPlayer = !Person.IsResident(person);
        if (isPlayer) context.ResidentActions.LetResidentsTalk(team);  // they only talk in teams with players
        if (IsFull(team)) RemoveMember(team, context.Teams.ResidentsIn(team.Id)[^1], ChatKind.Leave);
        Db.Run($"delete from team_chat where person = {person} and kind = {ChatKind.JoinRequest}");
        Db.Run($"insert into team_seats (person, team) values ({person}, {team.Id})");
        if (person != team.Leader) context.Chat.Add(team.Id, ChatKind.Join, person);
        if (isPlayer) context.ResidentActions.PlanGreeting(team);
        else context.ResidentActions.PlanLivesFromNewResident(team);
        context.ResidentActions.PlanNextArrival(team);
    }

    public void Kick(Team team, long person)
    {
        if (person == team.Leader || context.Teams.Of(person)?.Id != team.Id) throw TeamContext.NewRefusal(404, "NoSuchPlayer");
        RemoveMember(team, person, ChatKind.Kick);
        Db.Run($"insert or replace into team_bans values ({team.Id}, {person}, {context.Now + BanTime})");
    }

    public void Leave(Team team, long player)
    {
        RemoveMember(team, player, ChatKind.Leave);
        if (team.Leader != player) return;

        // The player who has been a member for the longest time becomes the leader. If only residents are left, the team is deleted.
        var players = context.Teams.Members(team.Id).FindAll(member => !Person.IsResident(member));
        if (players.Count > 0) Db.Run($"update teams set owner = {players[0]} where id = {team.Id}");
        else Db.Run($"delete from teams where id = {team.Id}");
    }

    /// <param name="notice">The kind of the entry that tells the others in the chat.</param>
    void RemoveMember(Team team, long person, ChatKind notice)
    {
        Db.Run($"delete from team_seats where person = {person}");
        context.Lives.CloseRequest(person);
        context.Chat.Add(team.Id, notice, person);
        context.ResidentActions.PlanNextArrival(team);
    }
}
