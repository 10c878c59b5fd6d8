namespace Wemble.LocalServices;

/// <summary>
/// What the residents (computer players) do in their teams. Each action is planned for a moment and stored. There is no timer: the next
/// request about teams does all actions whose moment has come, see <see cref="CatchUp"/>.
/// </summary>
/// <remarks>
/// Random numbers depend on the team and on the moment of the action. So the result is the same however often players send requests.
/// </remarks>
sealed partial class ResidentActions(TeamContext context)
{
    const int MorningHour = 8, NightHour = 23, DaysOfEarlierTalk = 2;

    /// <summary>SAVE: don't change the numbers, because the database contains them.</summary>
    enum Kind { PlanDay, Say, AskForLives, GiveLife, CloseLifeRequest, AnswerJoinRequest, JoinTeam }

    /// <param name="About">What it stands for depends on the kind: the number of a day, or the id of a person or of an entry in the
    /// chat.</param>
    sealed record PlannedAction(long Id, long Team, DateTimeOffset At, Kind Kind, long About, string Text);

    Db Db => context.Db;
    World World => context.World;
    int Today => World.Calendar.Day(context.Now);

    /// <param name="seed">Different seeds give different results at the same moment.</param>
    double Chance(long team, int seed) => World.SeededRandom(team, context.Now.ToUnixTimeSeconds(), seed);
    DateTimeOffset InMinutes(double min, double max, double chance) => context.Now.AddMinutes(min + (max - min) * chance);
    ResidentTalk TalkOf(Team team) => new(World, team);

    void Plan(long team, DateTimeOffset at, Kind kind, long about = 0, string text = "") =>
        Db.Run($"insert into team_doings (team, at, kind, about, text) values ({team}, {at}, {kind}, {about}, {text})");

    void PlanToSay(Team team, DateTimeOffset at, ResidentTalk.Line line) => Plan(team.Id, at, Kind.Say, line.Speaker, line.Term);

    bool IsPlanned(Team team, Kind kind) => Db.Any($"select 1 from team_doings where team = {team.Id} and kind = {kind}");

    /// <summary>Returns the next morning for a moment at night, and other moments unchanged.</summary>
    DateTimeOffset MorningIfAtNight(DateTimeOffset moment)
    {
        int day = World.Calendar.Day(moment);
        double hour = (moment - World.Calendar.Midnight(day)).TotalHours;
        if (hour is >= MorningHour and < NightHour) return moment;
        int nextMorning = hour < MorningHour ? day : day + 1;
        return World.Calendar.Midnight(nextMorning).AddHours(MorningHour);
    }

    /// <summary>
    /// Lets the residents of a team talk each day. Called when a player joins, because residents only talk in teams with players. In a team
    /// that no player has founded, the talk of the last days is added too, as if the residents had talked before.
    /// </summary>
    public void LetResidentsTalk(Team team)
    {
        if (IsPlanned(team, Kind.PlanDay)) return;
        int lastPlannedDay = Db.One<int>($"select planned_day from teams where id = {team.Id}");
        int earliestDay = team.IsFoundedByPlayer ? Today : Today - DaysOfEarlierTalk;
        int day = Math.Max(lastPlannedDay + 1, earliestDay);
        Plan(team.Id, World.Calendar.Midnight(day), Kind.PlanDay, day);  // this action also plans the next day, and so on
        CatchUp(onlyTeam: team.Id);
    }

    /// <summary>
    /// Corrects plans that were made while the server's clock was ahead. Otherwise the residents would do nothing until that time comes.
    /// </summary>
    public void CorrectFuturePlans()
    {
        // "nodded" is when a resident last answered a player's message.
        Db.Run($"update teams set nodded = min(nodded, {context.Now}), planned_day = min(planned_day, {Today})");

        var latestPossible = context.Now.AddDays(2);  // actions are only planned for today and tomorrow
        foreach (long team in Db.All<long>($"select distinct team from team_doings where at > {latestPossible}")) StartActionsNow(team);
    }

    /// <summary>Moves a team's actions, so that the first one is due now. The one that plans the next day is due at midnight.</summary>
    void StartActionsNow(long team)
    {
        Db.Run($"delete from team_doings where team = {team} and kind = {Kind.PlanDay}");
        MoveFirstActionToNow(team);
        Plan(team, World.Calendar.Midnight(Today + 1), Kind.PlanDay, Today + 1);
    }

    /// <summary>If the first action of a team is planned for later, makes it due now. All others move by the same amount of time.</summary>
    void MoveFirstActionToNow(long team)
    {
        var first = Db.One<DateTimeOffset>($"select min(at) from team_doings where team = {team}");
        if (first <= context.Now) return;
        long milliseconds = (long)(first - context.Now).TotalMilliseconds;
        Db.Run($"update team_doings set at = at - {milliseconds} where team = {team}");
    }

    /// <summary>A resident greets a new member.</summary>
    public void PlanGreeting(Team team)
    {
        var at = InMinutes(.3, 1.5, Chance(team.Id, seed: 0));
        PlanToSay(team, at, TalkOf(team).Greeting(Chance(team.Id, seed: 1)));
    }

    /// <summary>
    /// A resident answers a player's message. The answer doesn't depend on the message, so there is only one in an hour, and none at night.
    /// </summary>
    public void PlanAnswerToMessage(Team team)
    {
        var at = InMinutes(1, 4, Chance(team.Id, seed: 0));
        if (MorningIfAtNight(at) != at) return;  // it is night

        // "nodded" is when a resident last answered. The next answer comes at least an hour later.
        int changedTeams = Db.Run($"update teams set nodded = {at} where id = {team.Id} and nodded <= {at.AddHours(-1)}");
        if (changedTeams == 1) PlanToSay(team, at, TalkOf(team).AnswerToMessage(Chance(team.Id, seed: 1)));
    }

    /// <summary>A resident thanks a player for a life. This happens for every second life that the player gives.</summary>
    public void PlanThanks(Team team, long resident, long donor)
    {
        if (context.People.StoredHelpPoints(donor) % 2 == 0) return;
        var line = TalkOf(team).Thanks(context.People.ResidentOf(resident), Chance(team.Id, seed: 1));
        if (line != null) PlanToSay(team, InMinutes(.2, 1.5, Chance(team.Id, seed: 0)), line);
    }

    /// <summary>
    /// Residents give a player three to five lives within forty minutes. If the player asks at night, only two lives come within forty
    /// minutes, and the others in the morning.
    /// </summary>
    public void PlanLives(Team team, long request)
    {
        Plan(team.Id, InMinutes(.3, 1.8, Chance(team.Id, seed: 0)), Kind.GiveLife, request);
        int lives = 3 + (int)(Chance(team.Id, seed: 1) * 3);
        for (int life = 2; life <= lives; life++)  // the first life is planned above
        {
            bool mayComeAtNight = life == 2;
            var start = mayComeAtNight ? context.Now : MorningIfAtNight(context.Now);
            double delayMinutes = 2 + 37 * Chance(team.Id, seed: life);  // 2 to 39
            Plan(team.Id, start.AddMinutes(delayMinutes), Kind.GiveLife, request);
        }
    }

    /// <summary>
    /// When a resident joins, each player with an open request gets a life. The player may have asked when the team had no other members.
    /// </summary>
    public void PlanLivesFromNewResident(Team team)
    {
        var requests = Db.All<long>(
            $"select id from team_chat where team = {team.Id} and kind = {ChatKind.LifeRequest} and person > 0 order by id");
        foreach (long request in requests)
            Plan(team.Id, InMinutes(.3, 1.8, Chance(team.Id, seed: 4)), Kind.GiveLife, request);
    }

    /// <summary>A resident who leads a private team answers a player's request to join after some minutes.</summary>
    public void PlanAnswerToJoinRequest(Team team, long player) =>
        Plan(team.Id, InMinutes(2, 9, Chance(team.Id, seed: 0)), Kind.AnswerJoinRequest, player);

    /// <summary>
    /// Called after a change in a team, which may now have room for another resident. If a player has founded the team, a resident tries to
    /// join it some hours later.
    /// </summary>
    public void PlanNextArrival(Team team)
    {
        if (!team.IsFoundedByPlayer || IsPlanned(team, Kind.JoinTeam)) return;
        var earliest = MorningIfAtNight(InMinutes(120, 200, Chance(team.Id, seed: 2)));
        double delayMinutes = 30 * Chance(team.Id, seed: 3);  // otherwise many residents would join at eight o'clock sharp
        Plan(team.Id, earliest.AddMinutes(delayMinutes), Kind.JoinTeam);
    }
}
