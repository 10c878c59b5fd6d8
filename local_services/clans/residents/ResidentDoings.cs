namespace Wemble.LocalServices;

/// <summary>
/// What residents mean to do, each at its moment. Nothing ticks: the next request does all that is due, in the order of time.
/// Their chance hangs on moments, never on ids or on who asks, so it comes out the same however often one looks.
/// </summary>
sealed partial class ResidentDoings(TeaHouse house)
{
    const int WakesAt = 8, SleepsAt = 23, MostInAFoundedTeam = 8, MostAtTheDoor = 2, DaysOfHistory = 2;

    /// <summary>SAVE: stored as numbers.</summary>
    enum Kind { PlanDay, Say, Ask, Give, StopAsking, LetIn, Arrive }

    sealed record Doing(long Id, long Team, DateTimeOffset At, Kind Kind, long About, string Text);

    Db Db => house.Db;
    World World => house.World;
    int Today => World.Calendar.Day(house.Now);

    double Chance(long team, int of) => World.Chance(team, house.Now.ToUnixTimeSeconds(), of);
    DateTimeOffset InMinutes(double least, double most, double chance) => house.Now.AddMinutes(least + (most - least) * chance);
    ResidentTalk TalkOf(Team team) => new(World, team);

    void Plan(long team, DateTimeOffset at, Kind kind, long about = 0, string text = "") =>
        Db.Run($"insert into team_doings (team, at, kind, about, text) values ({team}, {at}, {kind}, {about}, {text})");

    bool IsPlanned(Team team, Kind kind) => Db.Any($"select 1 from team_doings where team = {team.Id} and kind = {kind}");

    void Say(Team team, DateTimeOffset at, ResidentTalk.Line line) => Plan(team.Id, at, Kind.Say, line.Speaker, line.Term);

    /// <summary>The moment itself by day; at night, the next morning.</summary>
    DateTimeOffset Awake(DateTimeOffset moment)
    {
        int day = World.Calendar.Day(moment);
        double hour = (moment - World.Calendar.Midnight(day)).TotalHours;
        if (hour is >= WakesAt and < SleepsAt) return moment;
        int nextMorning = hour < WakesAt ? day : day + 1;
        return World.Calendar.Midnight(nextMorning).AddHours(WakesAt);
    }

    /// <summary>A team lives only while a player sits in it. Who comes in finds the last days' talk there.</summary>
    public void Wake(Team team)
    {
        if (IsPlanned(team, Kind.PlanDay)) return;
        int unplanned = Db.One<int>($"select planned_day from teams where id = {team.Id}") + 1;
        int earliest = team.IsFounded ? Today : Today - DaysOfHistory;
        int day = Math.Max(unplanned, earliest);
        Plan(team.Id, World.Calendar.Midnight(day), Kind.PlanDay, day);
        CatchUp(only: team.Id);
    }

    /// <summary>
    /// Nothing is planned for later than the next day, unless the clock was ahead: then all that a team has in mind moves to now, and its
    /// day begins anew tomorrow.
    /// </summary>
    public void MendPlans()
    {
        Db.Run($"update teams set nodded = min(nodded, {house.Now}), planned_day = min(planned_day, {Today})");
        foreach (long team in Db.All<long>($"select distinct team from team_doings where at > {house.Now.AddDays(2)}"))
        {
            Db.Run($"delete from team_doings where team = {team} and kind = {Kind.PlanDay}");
            var first = Db.One<DateTimeOffset>($"select min(at) from team_doings where team = {team}");
            if (first > house.Now)
                Db.Run($"update team_doings set at = at - {(long)(first - house.Now).TotalMilliseconds} where team = {team}");
            Plan(team, World.Calendar.Midnight(Today + 1), Kind.PlanDay, Today + 1);
        }
    }

    public void Greet(Team team) => Say(team, InMinutes(.3, 1.5, Chance(team.Id, 0)), TalkOf(team).Hello(Chance(team.Id, 1)));

    /// <summary>Answers what a player wrote. Residents don't understand it, so they do it once an hour at most.</summary>
    public void Nod(Team team)
    {
        var at = InMinutes(1, 4, Chance(team.Id, 0));
        if (Awake(at) != at) return;
        int nodding = Db.Run($"update teams set nodded = {at} where id = {team.Id} and nodded <= {at.AddHours(-1)}");
        if (nodding == 1) Say(team, at, TalkOf(team).Nod(Chance(team.Id, 1)));
    }

    /// <summary>Thanks a player for a life, every other time.</summary>
    public void Thank(Team team, long resident, long donor)
    {
        if (house.People.Points(donor) % 2 == 0) return;
        var line = TalkOf(team).Thanks(house.People.ResidentOf(resident), Chance(team.Id, 1));
        if (line != null) Say(team, InMinutes(.2, 1.5, Chance(team.Id, 0)), line);
    }

    /// <summary>Three to five lives for a player: the first at once, and at night only two before the morning.</summary>
    public void Help(Team team, long request)
    {
        Plan(team.Id, InMinutes(.3, 1.8, Chance(team.Id, 0)), Kind.Give, request);
        int lives = 3 + (int)(Chance(team.Id, 1) * 3);
        for (int life = 2; life <= lives; life++)
        {
            var start = life == 2 ? house.Now : Awake(house.Now);
            Plan(team.Id, start.AddMinutes(2 + 37 * Chance(team.Id, life)), Kind.Give, request);
        }
    }

    /// <summary>A founder may have asked while still alone.</summary>
    public void HelpOnArriving(Team team)
    {
        foreach (long request in Db.All<long>($"select id from team_chat where team = {team.Id} and kind = {ChatKind.LifeRequest} and person > 0 order by id"))
            Plan(team.Id, InMinutes(.3, 1.8, Chance(team.Id, 4)), Kind.Give, request);
    }

    public void ConsiderLettingIn(Team team, long player) => Plan(team.Id, InMinutes(2, 9, Chance(team.Id, 0)), Kind.LetIn, player);

    /// <summary>A founded team may have room for another resident. They look in a few hours later.</summary>
    public void Invite(Team team)
    {
        if (!team.IsFounded || IsPlanned(team, Kind.Arrive)) return;
        var at = Awake(InMinutes(120, 200, Chance(team.Id, 2))).AddMinutes(30 * Chance(team.Id, 3));
        Plan(team.Id, at, Kind.Arrive);
    }
}
