using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Reads a puppet's file and its drawing. Whatever is not understood is a mistake with its place.</summary>
sealed class PuppetReader(string file, Workshop shop, Motions motions)
{
    static readonly string[] sections = ["puppet", "picture", "bones", "skin", "rest", "animation"];

    readonly PuppetScript puppet = new(Path.GetFileNameWithoutExtension(file));
    readonly HashSet<string> names = new(StringComparer.OrdinalIgnoreCase);
    string[] colours = [];
    List<Line> lines = [];

    public PuppetScript Read(string text)
    {
        puppet.Sheet = new PartSheet(shop);
        lines = Line.Read(file, text, shop);
        foreach (var line in lines)
            if (!sections.Contains(line.Word(0))) line.Wrong(shop, $"'{line.Word(0)}' is unknown here; there are {string.Join(", ", sections)}");
        var head = lines.Find(l => l.Word(0) == "puppet");
        if (head == null || head.Word(1) != puppet.Name)
        {
            (head ?? new Line(file, 1, 0)).Wrong(shop, $"the first line must be 'puppet {puppet.Name}', like the file");
            return puppet;
        }
        ReadHead(head);
        ReadDrawings(lines.Where(l => l.Word(0) == "picture").ToList(), head);
        puppet.Anchor = Numbers.Point(head.Text("anchor")) ?? puppet.Sheet.Size / 2;
        head.RefuseOthers(shop);
        ReadBones(lines.Find(l => l.Word(0) == "bones"), head);
        foreach (var line in lines.Where(l => l.Word(0) == "skin")) ReadSkin(line);
        foreach (var line in lines.Where(l => l.Word(0) == "rest").SelectMany(l => l.Below)) ReadCourse(line, puppet.Rest);
        foreach (var line in lines.Where(l => l.Word(0) == "animation")) ReadAnimation(line);
        CheckNames(head);
        return puppet;
    }

    void ReadHead(Line head)
    {
        puppet.Resting = head.Text("resting") ?? "";
        colours = head.Text("colours")?.Split(',') ?? [];
        foreach (string colour in colours)
        {
            var swatches = Swatches.Of(shop);
            if (!swatches.Has(colour)) head.Wrong(shop, $"there is no swatch '{colour}' in colours.txt{Near.Offer(colour, swatches.Names)}");
            puppet.Skins.Add(new(colour, colour));
        }
    }

    /// <summary>The puppet's own drawing stands beside its file; else it is cut out of pictures.</summary>
    void ReadDrawings(List<Line> pictures, Line head)
    {
        string own = Path.ChangeExtension(file, "svg");
        if (File.Exists(Path.Combine(shop.Content, own))) puppet.Sheet.AddDrawing(own);
        else if (pictures.Count == 0) head.Wrong(shop, $"there is no drawing: draw {Path.GetFileName(own)}, or name a 'picture'");
        foreach (var line in pictures)
        {
            string look = line.Text("as") ?? "", name = line.Word(1);
            line.RefuseOthers(shop);
            // Other things under the same names keep their own pivots.
            string prefix = line.Word(2) == "apart" ? $"{look}-" : "";
            NumberOf(look);
            if (!name.Contains('*')) AddPicture(line, name, look, prefix);
            else foreach (string colour in colours) AddPicture(line, name.Replace("*", colour), look.Length > 0 ? $"{look}.{colour}" : colour, prefix);
        }
        foreach (string look in puppet.Sheet.Parts.SelectMany(p => p.Looks.Keys).Distinct()) NumberOf(look);
    }

    void AddPicture(Line line, string name, string look, string prefix)
    {
        string? found = shop.Files("pictures", $"{name}.svg").FirstOrDefault();
        if (found == null)
        {
            line.Wrong(shop, $"there is no picture '{name}'");
            return;
        }
        puppet.Sheet.AddPicture(found, look, prefix);
        puppet.CutFrom ??= PictureStep.GroupOf(found);
    }

    int NumberOf(string look)
    {
        if (!puppet.Looks.Contains(look)) puppet.Looks.Add(look);
        return puppet.Looks.IndexOf(look);
    }

    void ReadBones(Line? section, Line head)
    {
        var shadows = new List<(int Bone, string Under, Line Line)>();
        bool isCut = puppet.Sheet.Parts.Any(p => p.Pivot != null) || !File.Exists(Path.Combine(shop.Content, Path.ChangeExtension(file, "svg")));
        if (section != null)
            foreach (var line in section.Below) ReadBone(line, -1, shadows);
        if (isCut) HangTheRest();
        foreach (var (bone, under, line) in shadows)
        {
            puppet.Bones[bone].Under = puppet.Bone(under);
            if (puppet.Bone(under) < 0) line.Wrong(shop, $"there is no bone '{under}'{Near.Offer(under, puppet.Bones.Select(b => b.Name))}");
        }
        foreach (var part in puppet.Sheet.Parts)
            if (!puppet.Bones.Exists(b => b.Parts.Contains(part)))
                (section ?? head).Wrong(shop, $"no bone holds the part '{part.Name}': give it a line, or add it to a holds=");
    }

    void ReadBone(Line line, int parent, List<(int, string, Line)> shadows)
    {
        string name = line.Word(0);
        var own = puppet.Sheet.Parts.Where(p => p.Bone == name).ToList();
        if (Numbers.Point(line.Word(1)) is not { } pivot && (pivot = own.Find(p => p.Pivot != null)?.Pivot ?? default) == default)
            line.Wrong(shop, $"where does '{name}' turn? Write its pivot: {name} 64,64");
        if (puppet.Bone(name) >= 0) line.Wrong(shop, $"the bone '{name}' is there twice");
        var bone = new ScriptBone(name, parent, pivot) { Loose = line.Number0("loose", 0, shop) };
        int number = puppet.Bones.Count;
        puppet.Bones.Add(bone);
        bone.Parts.AddRange(own);
        foreach (string held in line.Text("holds")?.Split(',') ?? [])
        {
            var parts = puppet.Sheet.Parts.Where(p => p.Bone == held).ToList();
            if (parts.Count == 0) line.Wrong(shop, $"there is no part '{held}' in the drawing{Near.Offer(held, puppet.Sheet.Parts.Select(p => p.Bone))}");
            bone.Parts.AddRange(parts);
        }
        if (line.Text("under") is { } under) shadows.Add((number, under, line));
        line.RefuseOthers(shop);
        foreach (var below in line.Below) ReadBone(below, number, shadows);
    }

    /// <summary>Parts of pictures that no bone names turn around their own pivots, on the group that holds them or on the whole.</summary>
    void HangTheRest()
    {
        int whole = puppet.Bones.FindIndex(b => b.Parent < 0 && b.Name != "shadow");
        if (whole < 0)
        {
            whole = puppet.Bones.Count;
            puppet.Bones.Add(new("all", -1, puppet.Sheet.Size * new Vector2(.5f, .9f)));
        }
        foreach (var part in puppet.Sheet.Parts)
        {
            if (puppet.Bones.Exists(b => b.Parts.Contains(part))) continue;
            int bone = puppet.Bone(part.Bone);
            if (bone < 0)
            {
                bone = puppet.Bones.Count;
                int holder = part.Inside.Length > 0 ? puppet.Bone(part.Inside) : -1;
                bool isShadow = part.Name == "shadow";
                puppet.Bones.Add(new(part.Bone, isShadow ? -1 : holder >= 0 ? holder : whole, part.Pivot ?? puppet.Bones[whole].Pivot) { Under = isShadow ? whole : -1 });
            }
            puppet.Bones[bone].Parts.Add(part);
        }
    }

    void ReadSkin(Line line)
    {
        var skin = new ScriptSkin(line.Word(1), "");
        foreach (string bone in line.Pairs.Keys)
        {
            string look = line.Text(bone)!;
            if (FindBone(bone, line) is >= 0 and var number && FindLook(number, look, line) is >= 0 and var found) skin.Looks[number] = found;
        }
        puppet.Skins.Add(skin);
    }

    void ReadAnimation(Line line)
    {
        if (!Numbers.Read(line.Word(2), out double length) || length <= 0)
        {
            line.Wrong(shop, "write 'animation NAME SECONDS'");
            return;
        }
        bool loops = line.Word(3) == "loops", anywhere = line.Word(4) == "anywhere";
        if (line.Words.Count > 3 + (loops ? 1 : 0) + (anywhere ? 1 : 0)) line.Wrong(shop, "after the length only 'loops' can stand, and after it 'anywhere'");
        if (loops && Math.Abs(length * 60 - Math.Round(length * 60)) > .01)
            line.Wrong(shop, $"a loop of {Numbers.Say(length)} s would jump: make it {Numbers.Say(Math.Round(length * 60) / 60)}, whole sixtieths");
        var animation = new ScriptAnimation(line.Word(1), length, loops)
        {
            Then = line.Text("then") ?? "",
            Mix = line.Number0("mix", .12, shop),
            Pause = line.Range("sometimes", 0, shop),
            During = line.Text("in")?.Split(',') ?? [],
            BeginsAnywhere = anywhere,
            LineNumber = line.Number,
        };
        string like = line.Text("like") ?? "";
        line.RefuseOthers(shop);
        if (!names.Add(animation.Name)) line.Wrong(shop, $"the animation '{animation.Name}' is there twice");
        var model = lines.Find(l => l.Word(0) == "animation" && l.Word(1) == like);
        if (like.Length > 0 && model == null) line.Wrong(shop, $"there is no animation '{like}' to be like{Near.Offer(like, names)}");
        foreach (var below in model?.Below ?? []) ReadStep(below, animation);
        foreach (var below in line.Below) ReadStep(below, animation);
        animation.Marks.Sort((a, b) => a.Time.CompareTo(b.Time));
        puppet.Animations.Add(animation);
    }

    void ReadStep(Line line, ScriptAnimation animation)
    {
        switch (line.Word(0))
        {
            case "event" or "sound" or "burst": ReadMark(line, animation); break;
            case "look": ReadLook(line, animation); break;
            default: ReadCourse(line, animation); break;
        }
    }

    void ReadMark(Line line, ScriptAnimation animation)
    {
        if (!Numbers.Read(line.Word(1), out double time) || time < 0 || time > animation.Length || line.Words.Count != 3)
        {
            line.Wrong(shop, $"write '{line.Word(0)} TIME NAME', with a time from 0 to {Numbers.Say(animation.Length)}");
            return;
        }
        var kind = Enum.Parse<MarkKind>(line.Word(0), ignoreCase: true);
        string on = line.Text("on") ?? "";
        if (on.Length > 0) FindBone(on, line);
        line.RefuseOthers(shop);
        animation.Marks.Add(new(time, kind, line.Word(2), on));
        if (kind != MarkKind.Event) shop.Shared<WantedThings>().Add(kind, line.Word(2), line);
    }

    /// <summary>Another picture for the whole puppet.</summary>
    void ReadLook(Line line, ScriptAnimation animation)
    {
        var keys = ReadLooks(line, line.Words.Skip(1), word => puppet.Looks.IndexOf(word));
        for (int bone = 0; bone < puppet.Bones.Count; bone++) animation.Add(bone, Channel.Show, new ShowCourse(keys));
    }

    void ReadCourse(Line line, ScriptAnimation animation)
    {
        if (FindBone(line.Word(0), line) is not (>= 0 and var bone)) return;
        string what = line.Word(1);
        if (Channels.ByName.TryGetValue(what, out var channel))
        {
            line.RefuseOthers(shop);
            if (channel == Channel.Show)
            {
                animation.Courses.Remove((bone, Channel.Show));  // a word on one bone holds over the look of the whole
                animation.Add(bone, channel, new ShowCourse(ReadLooks(line, line.Words.Skip(2), word => FindLook(bone, word, line))));
            }
            else if (channel == Channel.Tint) ReadTint(line, bone, animation);
            else if (ReadCurve(line, line.Words.Skip(2), channel, animation) is { } curve) animation.Add(bone, channel, new CurveCourse(curve));
        }
        else if (motions.Of(what) is { } motion) ReadMotion(line, bone, motion, animation);
        else line.Wrong(shop, $"'{what}' is neither a channel ({string.Join(", ", Channels.ByName.Keys)}) nor a motion{Near.Offer(what, motions.Names.Concat(Channels.ByName.Keys))}");
    }

    Curve? ReadCurve(Line line, IEnumerable<string> words, Channel channel, ScriptAnimation animation)
    {
        if (Curve.Read(words, line, shop) is not { } curve) return null;
        if (curve.End > animation.Length + 1e-6) line.Wrong(shop, $"a key at {Numbers.Say(curve.End)} lies after the end at {Numbers.Say(animation.Length)}");
        if (!animation.Loops) return curve;
        double jump = Math.Abs(curve.Last - curve.First);
        if (channel == Channel.Turn) jump %= 360;
        if (jump > .001) line.Wrong(shop, $"the loop jumps: it ends at {Numbers.Say(curve.Last)} and begins at {Numbers.Say(curve.First)}");
        bool closes = curve.Start == 0 && Math.Abs(curve.End - animation.Length) < 1e-6;
        return closes ? Curve.Read(words, line, shop, loops: true) : curve;
    }

    void ReadTint(Line line, int bone, ScriptAnimation animation)
    {
        var curves = new List<Curve?>();
        foreach (int digits in (int[])[1, 3, 5, 7])
            curves.Add(ReadCurve(line, line.Words.Skip(2).Select(word => ColourPart(word, digits, line)), Channel.Tint, animation));
        if (!curves.Contains(null)) animation.Add(bone, Channel.Tint, new TintCourse(curves[0]!, curves[1]!, curves[2]!, curves[3]!));
    }

    string ColourPart(string word, int digits, Line line)
    {
        int at = word.IndexOf('#');
        if (at >= 0 && word.Length >= at + 9 && int.TryParse(word.AsSpan(at + digits, 2), System.Globalization.NumberStyles.HexNumber, null, out int value))
            return $"{word[..at]}{value}{word[(at + 9)..]}";
        line.Wrong(shop, $"'{word}' is no colour over time: write .2:#FFFFFF80, the last two digits are the strength");
        return "0";
    }

    void ReadMotion(Line line, int bone, Motions.Motion motion, ScriptAnimation animation)
    {
        var use = new MotionUse(motion.Length, motion.Repeats, animation.Length, animation.Loops)
        {
            At = line.Number0("at", 0, shop),
            Size = line.Number0("size", 1, shop),
            Times = line.Number0("times", 1, shop),
            Time = line.Number0("time", motion.Length, shop),
            Until = line.Number0("until", animation.Length, shop),
        };
        line.RefuseOthers(shop);
        foreach (var (channel, curve) in motion.Curves) animation.Add(bone, channel, new MotionCourse(curve, channel, use));
    }

    List<(double, int)> ReadLooks(Line line, IEnumerable<string> words, Func<string, int> find)
    {
        var keys = new List<(double, int)>();
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            double time = 0;
            if (parts.Length > 2 || parts.Length == 2 && !Numbers.Read(parts[0], out time)) line.Wrong(shop, $"'{word}' is no key: write time:look, or one look");
            string look = parts[^1] == "plain" ? "" : parts[^1];
            if (find(look) is >= 0 and var number) keys.Add((time, number));
            else line.Wrong(shop, $"there is no look '{look}'{Near.Offer(look, puppet.Looks)}");
        }
        return keys;
    }

    int FindBone(string name, Line line)
    {
        int bone = puppet.Bone(name);
        if (bone < 0) line.Wrong(shop, $"there is no bone '{name}'{Near.Offer(name, puppet.Bones.Select(b => b.Name))}");
        return bone;
    }

    int FindLook(int bone, string look, Line line)
    {
        bool isDrawn = look is "" or "none" || puppet.Bones[bone].Parts.Exists(p => p.Looks.ContainsKey(look) || p.Looks.Keys.Any(k => k.StartsWith(look + ".")));
        if (!isDrawn) line.Wrong(shop, $"'{puppet.Bones[bone].Name}' has no picture '{look}'; it has {string.Join(", ", puppet.Bones[bone].Parts.SelectMany(p => p.Looks.Keys).Where(k => k.Length > 0).Append("none").Distinct())}");
        return isDrawn ? NumberOf(look) : 0;
    }

    void CheckNames(Line head)
    {
        if (puppet.Resting.Length > 0 && !names.Contains(puppet.Resting)) head.Wrong(shop, $"there is no animation '{puppet.Resting}' to rest in{Near.Offer(puppet.Resting, names)}");
        foreach (var line in lines.Where(l => l.Word(0) == "animation"))
            if (line.Text("then") is { } then && !names.Contains(then)) line.Wrong(shop, $"there is no animation '{then}' to go on with{Near.Offer(then, names)}");
        foreach (var line in lines.Where(l => l.Word(0) == "animation"))
            foreach (string during in line.Text("in")?.Split(',') ?? [])
                if (!names.Contains(during)) line.Wrong(shop, $"there is no animation '{during}' to lie over{Near.Offer(during, names)}");
    }
}
