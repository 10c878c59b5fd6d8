using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// The names that the game plays and waits for, by puppet. A renamed animation would only stand still, and nobody would see why.
/// </summary>
sealed class KnownNames
{
    const string File = "puppets/names.txt";

    readonly Workshop shop;
    readonly Dictionary<string, Line> byPuppet = [];

    KnownNames(Workshop shop) => this.shop = shop;

    public static KnownNames Read(Workshop shop)
    {
        var known = new KnownNames(shop);
        if (!shop.Has(File)) return known;
        var puppets = shop.Files("puppets", "*.puppet").Select(f => Path.GetFileNameWithoutExtension(f)).ToHashSet();
        foreach (var line in Line.Read(File, shop.Read(File), shop))
        {
            string name = line.Word(0);
            line.Text("events");
            line.Text("bones");
            line.RefuseOthers(shop);
            if (line.Knows(shop, "puppet", name, puppets) && !known.byPuppet.TryAdd(name, line)) line.Wrong(shop, $"'{name}' is there twice: write all its names in one line");
        }
        return known;
    }

    public void Check(PuppetScript puppet, string file)
    {
        if (!byPuppet.TryGetValue(puppet.Name, out var line)) return;
        CheckAnimations(puppet, file, [.. line.Words.Skip(1)]);
        string[] events = [.. puppet.Animations.SelectMany(a => a.Marks).Where(m => m.Kind == MarkKind.Event).Select(m => m.Name)];
        foreach (string name in line.Text("events")?.Split(',') ?? [])
            if (!events.Contains(name)) shop.Mistake(file, 1, $"the game waits for the event '{name}': write 'event TIME {name}' below its animation");
        foreach (string name in line.Text("bones")?.Split(',') ?? [])
            if (puppet.Bone(name) < 0) shop.Mistake(file, 1, $"the game uses the bone '{name}': keep one of that name{Near.Offer(name, puppet.Bones.Select(b => b.Name))}");
    }

    void CheckAnimations(PuppetScript puppet, string file, string[] names)
    {
        int last = -1;
        foreach (string name in names)
        {
            int at = puppet.Animations.FindIndex(a => a.Name == name);
            if (at < 0) shop.Mistake(file, 1, $"the game plays the animation '{name}': keep one of that name{Near.Offer(name, puppet.Animations.Select(a => a.Name))}");
            else if (at < last) shop.Mistake(file, puppet.Animations[at].LineNumber, $"'{name}' stands too early: the order is {string.Join(", ", names)}");
            last = Math.Max(last, at);
        }
    }
}
