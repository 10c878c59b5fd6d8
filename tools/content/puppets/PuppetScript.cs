using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>A bone as its file names it.</summary>
sealed record ScriptBone(string Name, int Parent, Vector2 Pivot)
{
    public List<DrawnPart> Parts { get; } = [];

    /// <summary>0: stiff; towards 1 it swings more and longer after what it hangs on.</summary>
    public double Loose { get; init; }

    /// <summary>The bone whose shadow it is; -1: none.</summary>
    public int Under { get; set; } = -1;
}

/// <summary>An animation as its file writes it.</summary>
sealed record ScriptAnimation(string Name, double Length, bool Loops)
{
    public string Then { get; init; } = "";
    public double Mix { get; init; } = .12;
    public (double Least, double Most) Pause { get; init; }
    public string[] During { get; init; } = [];
    public bool BeginsAnywhere { get; init; }
    public int LineNumber { get; init; }
    public Dictionary<(int Bone, Channel Channel), List<Course>> Courses { get; } = [];
    public List<Host.PuppetMark> Marks { get; } = [];

    public void Add(int bone, Channel channel, Course course)
    {
        if (!Courses.TryGetValue((bone, channel), out var courses)) Courses[(bone, channel)] = courses = [];
        courses.Add(course);
    }
}

/// <summary>Another dress for the same motions: pictures exchanged by bone, or the colours of a swatch.</summary>
sealed record ScriptSkin(string Name, string Swatch)
{
    public Dictionary<int, int> Looks { get; } = [];
}

/// <summary>Everything that a puppet's file says, understood and checked.</summary>
sealed class PuppetScript(string name)
{
    public string Name { get; } = name;
    public Vector2 Anchor { get; set; }
    public PartSheet Sheet { get; set; } = null!;

    /// <summary>The group of the pictures that it is cut out of; null when it has only a drawing of its own.</summary>
    public string? CutFrom { get; set; }
    public List<ScriptBone> Bones { get; } = [];
    public List<ScriptSkin> Skins { get; } = [new("", "")];

    /// <summary>Numbers of looks; 0 is the plain one, 1 shows nothing.</summary>
    public List<string> Looks { get; } = ["", "none"];
    public ScriptAnimation Rest { get; } = new("rest", 0, false);
    public List<ScriptAnimation> Animations { get; } = [];

    /// <summary>The animation that is seen while nothing plays.</summary>
    public string Resting { get; set; } = "";

    public int Bone(string name) => Bones.FindIndex(b => b.Name == name);

    /// <summary>Makes it known, if it is new.</summary>
    public int NumberOf(string look)
    {
        if (!Looks.Contains(look)) Looks.Add(look);
        return Looks.IndexOf(look);
    }

    /// <summary>-1, and a mistake: there is none.</summary>
    public int FindBone(string name, Line line, BuildContext context)
    {
        int bone = Bone(name);
        if (bone < 0) line.AddMistake(context, $"there is no bone '{name}'{Spelling.Suggest(name, Bones.Select(b => b.Name))}");
        return bone;
    }

    /// <summary>0, and a mistake: the bone has no such picture.</summary>
    public int FindLook(int bone, string look, Line line, BuildContext context)
    {
        bool isDrawn = look is "" or "none" || Bones[bone].Parts.Exists(p => p.Looks.ContainsKey(look) || p.Looks.Keys.Any(k => k.StartsWith(look + ".")));
        if (!isDrawn) line.AddMistake(context, $"'{Bones[bone].Name}' has no picture '{look}'; it has {string.Join(", ", Bones[bone].Parts.SelectMany(p => p.Looks.Keys).Where(k => k.Length > 0).Append("none").Distinct())}");
        return isDrawn ? NumberOf(look) : 0;
    }
}
