using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// The names of animations, events and bones that the game's code uses, from <c>puppets/names.txt</c>. They are checked because a puppet
/// whose animation was renamed would just stand still, and nobody would see why.
/// </summary>
sealed class RequiredNames
{
    const string File = "puppets/names.txt";

    readonly BuildContext context;
    readonly Dictionary<string, Line> linesByPuppet = [];

    RequiredNames(BuildContext context) => this.context = context;

    /// <summary>
    /// Reads <c>names.txt</c>. Each line has a puppet, and the names of its animations, events and bones that the game uses.
    /// </summary>
    public static RequiredNames Read(BuildContext context)
    {
        var requiredNames = new RequiredNames(context);
        if (!context.Has(File)) return requiredNames;
        var puppets = context.Files("puppets", "*.puppet").Select(file => Path.GetFileNameWithoutExtension(file)).ToHashSet();
        foreach (var line in Line.Read(File, context.Read(File), context))
        {
            // These options are read later, in Check. Here they are only marked as known.
            line.Option("events");
            line.Option("bones");
            line.RejectUnknownOptions(context);
            string puppet = line.Word(0);
            if (!line.CheckName(context, "puppet", puppet, puppets)) continue;
            if (!requiredNames.linesByPuppet.TryAdd(puppet, line))
                line.AddMistake(context, $"'{puppet}' is there twice: write all its names in one line");
        }
        return requiredNames;
    }

    /// <summary>
    /// Reports all names that the game uses and the puppet doesn't have. The line <c>pump Idle Action events=Action</c>, for example, lists
    /// two animations and an event of the puppet "pump".
    /// </summary>
    public void Check(PuppetScript puppet, string file)
    {
        if (!linesByPuppet.TryGetValue(puppet.Name, out var line)) return;
        CheckAnimations(puppet, file, [.. line.Words.Skip(1)]);

        var marks = puppet.Animations.SelectMany(animation => animation.Marks);
        string[] events = [.. marks.Where(mark => mark.Kind == MarkKind.Event).Select(mark => mark.Name)];
        foreach (string name in line.Option("events")?.Split(',') ?? [])
        {
            if (!events.Contains(name))
                context.AddMistake(file, 1, $"the game waits for the event '{name}': write 'event TIME {name}' below its animation");
        }

        foreach (string name in line.Option("bones")?.Split(',') ?? [])
        {
            if (puppet.IndexOfBone(name) >= 0) continue;
            string suggestion = Spelling.Suggest(name, puppet.Bones.Select(bone => bone.Name));
            context.AddMistake(file, 1, $"the game uses the bone '{name}': keep one of that name{suggestion}");
        }
    }

    /// <summary>
    /// Checks that the puppet has these animations, in this order. The order matters because the game plays some animations by their
    /// number, such as the kite's.
    /// </summary>
    void CheckAnimations(PuppetScript puppet, string file, string[] names)
    {
        int lastIndex = -1;
        foreach (string name in names)
        {
            int index = puppet.Animations.FindIndex(animation => animation.Name == name);
            if (index < 0)
            {
                string suggestion = Spelling.Suggest(name, puppet.Animations.Select(animation => animation.Name));
                context.AddMistake(file, 1, $"the game plays the animation '{name}': keep one of that name{suggestion}");
            }
            else if (index < lastIndex)
            {
                int line = puppet.Animations[index].LineNumber;
                context.AddMistake(file, line, $"'{name}' stands too early: the order is {string.Join(", ", names)}");
            }
            lastIndex = Math.Max(lastIndex, index);
        }
    }
}
