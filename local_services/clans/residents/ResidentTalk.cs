namespace Wemble.LocalServices;

/// <summary>
/// Chooses what the residents (computer players) of a team say. The texts of a day depend only on the server's seed, the team and the day,
/// so they needn't be stored.
/// </summary>
sealed class ResidentTalk(World world, Team team)
{
    /// <summary>Each text belongs to one day of this cycle. So none is repeated within five days.</summary>
    const int CycleDays = 6;

    /// <summary>This word is in the keys of the texts for all residents who aren't characters of the story.</summary>
    const string Anyone = "Anyone";

    /// <param name="Speaker">The resident's id. 0: any resident who isn't a character of the story.</param>
    /// <param name="Term">The key of the text.</param>
    public sealed record Line(long Speaker, string Term);

    /// <summary>The team as Teams.json describes it. Null for a team that a player has founded.</summary>
    readonly ResidentTeams.TeamPlan? plan = Array.Find(ResidentTeams.Of(world), plan => plan.Term == team.Term);

    /// <summary>Returns the four to six conversations of a day. Most of them have only one line.</summary>
    public List<Line[]> OfDay(int day)
    {
        int count = 4 + (int)(world.SeededRandom(team.Id, day, -1) * 3);
        var byCharacters = ChooseForDay(ConversationsOfCharacters(), day).Take(2);
        var byOthers = ChooseForDay(Terms(Anyone, "Talk").Select(term => new Line[] { new(0, term) }), day);
        return [.. Shuffled(byCharacters.Concat(byOthers).Take(count), day)];
    }

    /// <summary>
    /// What the characters of the game's story say in this team: single lines, and one scene in which they talk to each other. Nothing if a
    /// player has founded the team.
    /// </summary>
    IEnumerable<Line[]> ConversationsOfCharacters()
    {
        foreach (string character in plan?.People ?? [])
        {
            foreach (string term in Terms(character, "Talk")) yield return [new(IdOf(character), term)];
        }
        if (plan?.Scene == null) yield break;
        string[] speakerOfEachLine = plan.Scene;
        string sceneTerm = $"Residents/Line/Scene/{plan.Term}";
        yield return [.. speakerOfEachLine.Select((speaker, i) => new Line(IdOf(speaker), Term: $"{sceneTerm}{i + 1}"))];
    }

    /// <summary>Returns the items that belong to this day of the cycle, in an order that changes every day.</summary>
    IEnumerable<T> ChooseForDay<T>(IEnumerable<T> all, int day)
    {
        var ofThisDay = Shuffled(all, 0).Where((_, i) => i % CycleDays == day % CycleDays);
        return Shuffled(ofThisDay, day + 1);
    }

    /// <param name="orderNumber">The same number always gives the same order.</param>
    IEnumerable<T> Shuffled<T>(IEnumerable<T> all, int orderNumber) =>
        all.Index().OrderBy(entry => world.SeededRandom(team.Id, orderNumber, entry.Index)).Select(entry => entry.Item);

    /// <summary>Greets a new member. If the team has characters who can greet, one of them does it.</summary>
    /// <param name="chance">A random number from 0 to 1, which chooses the line.</param>
    public Line Greeting(double chance)
    {
        Line[] byCharacters = [.. from who in plan?.People ?? [] from term in Terms(who, "Hello") select new Line(IdOf(who), term)];
        return byCharacters.Length > 0 ? Pick(byCharacters, chance) : new(0, Pick(Terms(Anyone, "Hello"), chance));
    }

    /// <summary>A short answer that fits any message.</summary>
    public Line AnswerToMessage(double chance) => new(0, Pick(Terms(Anyone, "Nod"), chance));

    /// <returns>Null for characters who have no text for it. These are the animals.</returns>
    public Line? Thanks(Resident resident, double chance)
    {
        var terms = Terms(resident.Character ?? Anyone, "Thanks");
        return terms.Count > 0 ? new(Person.IdOf(resident), Pick(terms, chance)) : null;
    }

    public static T Pick<T>(IReadOnlyList<T> all, double chance) => all[(int)(chance * all.Count)];

    long IdOf(string who) => Person.IdOf(world.Residents.FindCharacter(who));

    /// <summary>
    /// Finds the keys of all texts of one kind. There is either a single one, such as "…/Thanks", or numbered ones, such as "…/Talk1".
    /// </summary>
    List<string> Terms(string who, string kind)
    {
        var texts = world.Content.Read<Dictionary<string, string>>("texts/fa");
        string stem = $"Residents/Line/{who}/{kind}";
        if (texts.ContainsKey(stem)) return [stem];
        return [.. Enumerable.Range(1, texts.Count).Select(number => $"{stem}{number}").TakeWhile(texts.ContainsKey)];
    }
}
