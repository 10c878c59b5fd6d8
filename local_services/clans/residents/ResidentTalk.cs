namespace Wemble.LocalServices;

/// <summary>What the residents of a team say. It follows from the world's seed and the day alone.</summary>
sealed class ResidentTalk(World world, Team team)
{
    // Every line belongs to one day of so many, so none can return within five days.
    const int Round = 6;
    const string Anyone = "Anyone";

    /// <param name="Speaker">0: any of the townsfolk.</param>
    public sealed record Line(long Speaker, string Term);

    readonly ResidentTeams.Plan? plan = Array.Find(ResidentTeams.Of(world), plan => plan.Term == team.Term);

    /// <summary>Four to six things to say: a line each, or the lines of an exchange.</summary>
    public List<Line[]> OfDay(int day)
    {
        int count = 4 + (int)(world.Chance(team.Id, day, -1) * 3);
        var story = Share(OfStory(), day).Take(2);
        var folk = Share(Terms(Anyone, "Talk").Select(term => new Line[] { new(0, term) }), day);
        return [.. Shuffled(story.Concat(folk).Take(count), day)];
    }

    IEnumerable<Line[]> OfStory()
    {
        foreach (string who in plan?.People ?? [])
            foreach (string term in Terms(who, "Talk")) yield return [new(IdOf(who), term)];
        if (plan?.Scene is { } speakers)
            yield return [.. speakers.Select((who, i) => new Line(IdOf(who), $"Residents/Line/Scene/{plan.Term}{i + 1}"))];
    }

    IEnumerable<T> Share<T>(IEnumerable<T> all, int day) => Shuffled(Shuffled(all, 0).Where((_, i) => i % Round == day % Round), day + 1);
    IEnumerable<T> Shuffled<T>(IEnumerable<T> all, int by) =>
        all.Index().OrderBy(one => world.Chance(team.Id, by, one.Index)).Select(one => one.Item);

    /// <summary>By someone of the story, if the team has one who speaks.</summary>
    public Line Hello(double chance)
    {
        Line[] story = [.. from who in plan?.People ?? [] from term in Terms(who, "Hello") select new Line(IdOf(who), term)];
        return story.Length > 0 ? Pick(story, chance) : new(0, Pick(Terms(Anyone, "Hello"), chance));
    }

    public Line Nod(double chance) => new(0, Pick(Terms(Anyone, "Nod"), chance));

    /// <summary>Null for the animals, who have no word for it.</summary>
    public Line? Thanks(Resident who, double chance) =>
        Terms(who.Who ?? Anyone, "Thanks") is { Count: > 0 } terms ? new(Person.IdOf(who), Pick(terms, chance)) : null;

    public static T Pick<T>(IReadOnlyList<T> all, double chance) => all[(int)(chance * all.Count)];

    long IdOf(string who) => Person.IdOf(world.Residents.Named(who));

    /// <summary>The one term of that kind, or all the numbered ones.</summary>
    List<string> Terms(string who, string kind)
    {
        var texts = world.Content.Read<Dictionary<string, string>>("texts/fa");
        string stem = $"Residents/Line/{who}/{kind}";
        return texts.ContainsKey(stem)
            ? [stem] : [.. Enumerable.Range(1, texts.Count).Select(number => $"{stem}{number}").TakeWhile(texts.ContainsKey)];
    }
}
