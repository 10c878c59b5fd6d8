/*
 * Compares puppets with a list of the names that the game relies on, and adds a mistake to the
 * build context for each that is missing or out of order. Read must come first: it stores each
 * line of the list under its puppet's name. Check then looks up the line of one puppet.
 */
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// The names that the game plays and waits for, by puppet. A renamed animation would only stand still, and nobody would see why.
/// </summary>
sealed class KnownNames
{
    const string File = "puppets/names.txt";

    readonly BuildContext context;
    readonly Dictionary<string, Line> byPuppet = [];

    KnownNames(BuildContext context) => this.context = context;

    /// <summary>
    /// Without the file the table stays empty, and Check reports nothing. Of two lines for one
    /// puppet, the first counts.
    /// </summary>
    public static KnownNames Read(BuildContext context)
    {
        var known = new KnownNames(context);
        if (!context.Has(File)) return known;
        var puppets = context.Files("puppets", "*.puppet").Select(f => Path.GetFileNameWithoutExtension(f)).ToHashSet();
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            string name = line.Word(0);
            line.Option("events");
            line.Option("bones");
            line.RejectUnknownOptions(context);
            if (line.CheckName(context, "puppet", name, puppets) && !known.byPuppet.TryAdd(name, line)) line.AddMistake(context, $"'{name}' is there twice: write all its names in one line");
        }
        return known;
    }

    public void Check(PuppetScript puppet, string file)
    {
        if (!byPuppet.TryGetValue(puppet.Name, out var line)) return;
        CheckAnimations(puppet, file, [.. line.Words.Skip(1)]);
        string[] events = [.. puppet.Animations.SelectMany(a => a.Marks).Where(m => m.Kind == MarkKind.Event).Select(m => m.Name)];
        foreach (string name in line.Option("events")?.Split(',') ?? [])
            if (!events.Contains(name)) context.AddMistake(file, 1, $"the game waits for the event '{name}': write 'event TIME {name}' below its animation");
        foreach (string name in line.Option("bones")?.Split(',') ?? [])
            if (puppet.Bone(name) < 0) context.AddMistake(file, 1, $"the game uses the bone '{name}': keep one of that name{Spelling.Suggest(name, puppet.Bones.Select(b => b.Name))}");
    }

    void CheckAnimations(PuppetScript puppet, string file, string[] names)
    {
        // The furthest place found so far. For the names idle, walk, jump and a puppet with walk,
        // idle, jump, the places are 1, 0, 2, so only walk is reported. A missing animation gives
        // -1 and leaves this unchanged.
        int last = -1;
        foreach (string name in names)
        {
            int at = puppet.Animations.FindIndex(a => a.Name == name);
            if (at < 0) context.AddMistake(file, 1, $"the game plays the animation '{name}': keep one of that name{Spelling.Suggest(name, puppet.Animations.Select(a => a.Name))}");
            else if (at < last) context.AddMistake(file, puppet.Animations[at].LineNumber, $"'{name}' stands too early: the order is {string.Join(", ", names)}");
            last = Math.Max(last, at);
        }
    }
}
