namespace Wemble.LocalServices;

/// <summary>SAVE: don't change the numbers, which are stored, or the names, which are sent to games.</summary>
enum ChatKind { Conversation, Join, Leave, Kick, LifeRequest, JoinRequest }

/// <summary>
/// The chat of each team, which only its members can read. Requests for lives and requests to join are entries of the chat too.
/// </summary>
sealed class TeamChat(TeamContext context)
{
    const int MaxEntries = 100, MaxMessageLength = 200, ReportsToDelete = 3;

    // A player can't send more messages than this within so many seconds.
    const int MaxRecentMessages = 5, RecentSeconds = 10;

    sealed record Entry(long Id, DateTimeOffset At, ChatKind Kind, long Person, string Text);

    Db Db => context.Db;

    public long Add(long team, ChatKind kind, long person, string text = "") =>
        Db.Insert($"insert into team_chat (team, at, kind, person, text) values ({team}, {context.Now}, {kind}, {person}, {text})");

    /// <summary>The chat as this player sees it, newest first.</summary>
    public object DescribeFor(long player)
    {
        long team = context.Teams.Of(player)?.Id ?? 0;  // 0: without a team, the chat is empty
        DeleteOldMessages(team);

        // Requests come first here, so that they are among the entries that are shown. After that all are sorted by time.
        var entries = Db.All<Entry>($"""
            select id, at, kind, person, text from team_chat where team = {team} and id not in (select message from team_reports where player = {player})
            order by kind in ({ChatKind.LifeRequest}, {ChatKind.JoinRequest}) desc, at desc, id desc
            """);
        var shown = entries.Where(entry => entry.Kind != ChatKind.LifeRequest || context.Lives.IsShownTo(player, entry.Id))
            .Take(MaxEntries);
        var newestFirst = shown.OrderByDescending(entry => entry.At).ThenByDescending(entry => entry.Id);
        return new { chats = newestFirst.Select(Describe).ToList() };
    }

    /// <summary>Keeps the newest messages and all open requests. The kinds before LifeRequest are messages.</summary>
    void DeleteOldMessages(long team)
    {
        // The offset skips the newest messages. "limit -1" means no limit.
        Db.Run($"""
            delete from team_chat where id in (select id from team_chat where team = {team} and kind < {ChatKind.LifeRequest}
            order by at desc, id desc limit -1 offset {MaxEntries})
            """);
    }

    object Describe(Entry entry)
    {
        var sender = context.People.Of(entry.Person);
        var donors = entry.Kind == ChatKind.LifeRequest ? context.Lives.Donors(entry.Id).ConvertAll(Person.Key) : [];
        var owner = new
        {
            id = Person.Key(sender.Id), profile_name = sender.Name, full_name = sender.Name, avatar = sender.Avatar,
            is_online = sender.IsOnline, level = sender.Level, help_points = sender.HelpPoints,
            donation_count = donors.Count, donors,  // the game expects them in the data of the sender
        };
        var at = TimeZoneInfo.ConvertTime(entry.At, context.World.Clock.LocalTimeZone);
        return new
        {
            _id = $"{entry.Id}", owner, created_time = $"{at.Hour:00}:{at.Minute:00}", type = $"{entry.Kind}", message = entry.Text,
        };
    }

    /// <summary>Adds a player's message. One of the team's residents (computer players) may answer it some minutes later.</summary>
    /// <returns>The whole chat.</returns>
    public object Write(long player, string message)
    {
        var team = context.Teams.RequireOwn(player);
        string text = TeamWords.CleanAndCheckLength(message, MaxMessageLength);
        if (text == "") throw TeamContext.NewRefusal(400, "EmptyMessage");
        if (CountRecentMessages(player) >= MaxRecentMessages) throw TeamContext.NewRefusal(429, "TooFast");
        Add(team.Id, ChatKind.Conversation, player, text);
        context.ResidentActions.PlanAnswerToMessage(team);
        return DescribeFor(player);
    }

    int CountRecentMessages(long player) =>
        Db.One<int>($"select count(*) from team_chat where person = {player} and kind = {ChatKind.Conversation} and at > {context.Now.AddSeconds(-RecentSeconds)} and at <= {context.Now}");

    /// <summary>Hides a message from the player who reports it. When several players have reported it, it is deleted.</summary>
    public object Report(long player, string messageId)
    {
        var team = context.Teams.RequireOwn(player);
        if (!long.TryParse(messageId, out long id)) throw Refusal.NotFound;
        bool isMessageOfAnother =
            Db.Any($"select 1 from team_chat where id = {id} and team = {team.Id} and kind = {ChatKind.Conversation} and person <> {player}");
        if (!isMessageOfAnother) throw Refusal.NotFound;

        // DescribeFor leaves out the messages that the player has reported.
        Db.Run($"insert or ignore into team_reports values ({id}, {player})");
        int reports = Db.One<int>($"select count(*) from team_reports where message = {id}");
        if (reports >= ReportsToDelete) Db.Run($"delete from team_chat where id = {id}");
        return DescribeFor(player);
    }
}
