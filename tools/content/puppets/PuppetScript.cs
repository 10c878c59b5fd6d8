using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>Everything that a puppet's file says. <see cref="PuppetReader"/> fills it.</summary>
sealed class PuppetScript(string name)
{
    /// <summary>The number of the look that shows a part as usual, and of the one that hides it.</summary>
    public const int NormalLook = 0, HiddenLook = 1;

    public string Name { get; } = name;

    /// <summary>The point of the drawing that lies at the puppet's position in the game.</summary>
    public Vector2 Anchor { get; set; }

    /// <summary>The parts of the puppet's drawings.</summary>
    public PartSheet Sheet { get; set; } = null!;

    /// <summary>The group of the first picture from which the puppet was cut. Null if it has only its own drawing.</summary>
    public string? PictureGroup { get; set; }
    public List<ScriptBone> Bones { get; } = [];

    /// <summary>The first skin shows the puppet as it is drawn.</summary>
    public List<ScriptSkin> Skins { get; } = [new("", Swatch: "")];

    /// <summary>The names of all looks. The index is the look's number. The normal look has an empty name.</summary>
    public List<string> LookNames { get; } = ["", "none"];

    /// <summary>The resting pose, written like an animation without a length.</summary>
    public ScriptAnimation Rest { get; } = new("rest", Length: 0, Loops: false);
    public List<ScriptAnimation> Animations { get; } = [];

    /// <summary>The name of the animation that is shown while no other plays. Empty if the puppet then stands still.</summary>
    public string RestingAnimation { get; set; } = "";

    /// <summary>
    /// The name of a look that is drawn for one skin only: <c>open.red</c>. For the normal look, it is only <c>red</c>.
    /// </summary>
    public static string LookNameInSkin(string look, string skin) => look == "" ? skin : $"{look}.{skin}";

    /// <summary>Returns -1 if there is no bone of this name.</summary>
    public int IndexOfBone(string name) => Bones.FindIndex(bone => bone.Name == name);

    /// <summary>Adds the look if it is new, and returns its number.</summary>
    public int AddLook(string look)
    {
        if (!LookNames.Contains(look)) LookNames.Add(look);
        return LookNames.IndexOf(look);
    }

    /// <summary>Returns the index of the bone. If there is none of this name, returns -1 and reports a mistake in the line.</summary>
    public int FindBone(string name, Line line, BuildContext context)
    {
        int index = IndexOfBone(name);
        if (index < 0) line.AddMistake(context, $"there is no bone '{name}'{Spelling.Suggest(name, Bones.Select(bone => bone.Name))}");
        return index;
    }

    /// <summary>
    /// Returns the number of a look of the bone. A look that is used for the first time gets a new number. If the bone has no such picture,
    /// returns <see cref="NormalLook"/> and reports a mistake in the line.
    /// </summary>
    public int GetOrAddLook(int bone, string look, Line line, BuildContext context)
    {
        // A look that is drawn for each skin is stored as 'open.red', 'open.blue' and so on.
        var drawnLooks = Bones[bone].Parts.SelectMany(part => part.SvgByLook.Keys);
        bool canShowLook = look is "" or "none" || drawnLooks.Any(drawn => drawn == look || drawn.StartsWith(look + "."));
        if (canShowLook) return AddLook(look);  // a look that was added before keeps its number
        string known = string.Join(", ", drawnLooks.Where(drawn => drawn.Length > 0).Append("none").Distinct());
        line.AddMistake(context, $"'{Bones[bone].Name}' has no picture '{look}'; it has {known}");
        return NormalLook;
    }
}

/// <summary>A bone of a puppet: the parts that it moves, and the point around which they turn.</summary>
/// <param name="Parent">The index of the bone that carries this one, or -1.</param>
sealed record ScriptBone(string Name, int Parent, Vector2 Pivot)
{
    public List<DrawnPart> Parts { get; } = [];

    /// <summary>How much the bone swings when the bone that carries it moves. 0 if it is fixed, 1 for much and slowly.</summary>
    public double Looseness { get; init; }

    /// <summary>If this bone is a shadow, the index of the bone that throws it. Otherwise -1.</summary>
    public int ShadowOf { get; set; } = -1;
}

/// <summary>An animation as it is written in the puppet's file.</summary>
sealed record ScriptAnimation(string Name, double Length, bool Loops)
{
    /// <summary>The animation that follows. Empty if there is none.</summary>
    public string Next { get; init; } = "";

    /// <summary>The seconds in which the puppet changes from the animation before to this one.</summary>
    public double CrossFade { get; init; } = .12;

    /// <summary>
    /// Automatic animations, such as blinks, play by themselves now and then. These are the seconds between two plays. 0 for others.
    /// </summary>
    public (double Min, double Max) Pause { get; init; }

    /// <summary>False for automatic animations, such as blinks. They are played on top of a main animation.</summary>
    public bool IsMainAnimation => Pause.Max <= 0;

    /// <summary>An automatic animation is played only during one of these. If empty, it is always played.</summary>
    public string[] OnlyDuring { get; init; } = [];

    /// <summary>Whether it starts at a random point, so that equal puppets beside each other don't all move the same way.</summary>
    public bool StartsAtRandomPoint { get; init; }

    public int LineNumber { get; init; }

    /// <summary>How the animation changes the bones. Several tracks may change the same channel of a bone.</summary>
    public Dictionary<(int Bone, Channel Channel), List<Track>> Tracks { get; } = [];

    /// <summary>The events, sounds and bursts, sorted by time.</summary>
    public List<Host.PuppetMark> Marks { get; } = [];

    public void Add(int bone, Channel channel, Track track)
    {
        if (!Tracks.TryGetValue((bone, channel), out var tracks))
        {
            tracks = [];
            Tracks[(bone, channel)] = tracks;
        }
        tracks.Add(track);
    }
}

/// <summary>Another appearance of a puppet, with the same animations.</summary>
/// <param name="Swatch">The name of the swatch whose colours the puppet gets. If empty, it keeps the colours of the drawing.</param>
sealed record ScriptSkin(string Name, string Swatch)
{
    /// <summary>The number of the look that replaces the normal one, for each bone that has one.</summary>
    public Dictionary<int, int> LookOfBone { get; } = [];
}
