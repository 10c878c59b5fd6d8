using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Reads how a puppet rests and moves, once its bones and looks are known.</summary>
sealed class AnimationReader(PuppetScript puppet, BuildContext context, Motions motions)
{
    readonly HashSet<string> names = new(StringComparer.OrdinalIgnoreCase);
    List<Line> animations = [];

    public void Read(List<Line> lines, Line head)
    {
        animations = lines.FindAll(l => l.Word(0) == "animation");
        foreach (var line in lines.Where(l => l.Word(0) == "rest").SelectMany(l => l.Children)) ReadCourse(line, puppet.Rest);
        foreach (var line in animations) ReadAnimation(line);
        CheckNames(head);
    }

    void ReadAnimation(Line line)
    {
        if (!Numbers.TryParse(line.Word(2), out double length) || length <= 0)
        {
            line.AddMistake(context, "write 'animation NAME SECONDS'");
            return;
        }
        bool loops = line.Word(3) == "loops", anywhere = line.Word(4) == "anywhere";
        if (line.Words.Count > 3 + (loops ? 1 : 0) + (anywhere ? 1 : 0)) line.AddMistake(context, "after the length only 'loops' can stand, and after it 'anywhere'");
        if (loops && Math.Abs(length * 60 - Math.Round(length * 60)) > .01)
            line.AddMistake(context, $"a loop of {Numbers.Format(length)} s would jump: make it {Numbers.Format(Math.Round(length * 60) / 60)}, whole sixtieths");
        var animation = new ScriptAnimation(line.Word(1), length, loops)
        {
            Then = line.Option("then") ?? "",
            Mix = line.NumberOption("mix", .12, context, 0, 5),
            Pause = line.RangeOption("sometimes", 0, context),
            During = line.Option("in")?.Split(',') ?? [],
            BeginsAnywhere = anywhere,
            LineNumber = line.Number,
        };
        string like = line.Option("like") ?? "";
        line.RejectUnknownOptions(context);
        if (!names.Add(animation.Name)) line.AddMistake(context, $"the animation '{animation.Name}' is there twice");
        var model = animations.Find(l => l.Word(1) == like);
        if (like.Length > 0 && model == null) line.AddMistake(context, $"there is no animation '{like}' to be like{Spelling.Suggest(like, names)}");
        foreach (var below in model?.Children ?? []) ReadStep(below, animation);
        foreach (var below in line.Children) ReadStep(below, animation);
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
        if (!Numbers.TryParse(line.Word(1), out double time) || time < 0 || time > animation.Length || line.Words.Count != 3)
        {
            line.AddMistake(context, $"write '{line.Word(0)} TIME NAME', with a time from 0 to {Numbers.Format(animation.Length)}");
            return;
        }
        var kind = Enum.Parse<MarkKind>(line.Word(0), ignoreCase: true);
        string on = line.Option("on") ?? "";
        if (on.Length > 0) puppet.FindBone(on, line, context);
        line.RejectUnknownOptions(context);
        animation.Marks.Add(new(time, kind, line.Word(2), on));
        if (kind != MarkKind.Event) context.Shared<WantedThings>().Add(kind, line.Word(2), line);
    }

    /// <summary>Another picture for the whole puppet.</summary>
    void ReadLook(Line line, ScriptAnimation animation)
    {
        var keys = ReadLooks(line, line.Words.Skip(1), word => puppet.Looks.IndexOf(word));
        for (int bone = 0; bone < puppet.Bones.Count; bone++) animation.Add(bone, Channel.Show, new ShowCourse(keys));
    }

    void ReadCourse(Line line, ScriptAnimation animation)
    {
        if (puppet.FindBone(line.Word(0), line, context) is not (>= 0 and var bone)) return;
        string what = line.Word(1);
        if (Channels.ByName.TryGetValue(what, out var channel))
        {
            line.RejectUnknownOptions(context);
            if (channel == Channel.Show)
            {
                animation.Courses.Remove((bone, Channel.Show));  // a word on one bone holds over the look of the whole
                animation.Add(bone, channel, new ShowCourse(ReadLooks(line, line.Words.Skip(2), word => puppet.FindLook(bone, word, line, context))));
            }
            else if (channel == Channel.Tint) ReadTint(line, bone, animation);
            else if (ReadCurve(line, line.Words.Skip(2), channel, animation) is { } curve) animation.Add(bone, channel, new CurveCourse(curve));
        }
        else if (motions.Of(what) is { } motion) ReadMotion(line, bone, motion, animation);
        else line.AddMistake(context, $"'{what}' is neither a channel ({string.Join(", ", Channels.ByName.Keys)}) nor a motion{Spelling.Suggest(what, motions.Names.Concat(Channels.ByName.Keys))}");
    }

    Curve? ReadCurve(Line line, IEnumerable<string> words, Channel channel, ScriptAnimation animation)
    {
        if (Curve.Read(words, line, context) is not { } curve) return null;
        if (curve.End > animation.Length + 1e-6) line.AddMistake(context, $"a key at {Numbers.Format(curve.End)} lies after the end at {Numbers.Format(animation.Length)}");
        if (!animation.Loops) return curve;
        double jump = Math.Abs(curve.Last - curve.First);
        if (channel == Channel.Turn) jump %= 360;
        if (jump > .001) line.AddMistake(context, $"the loop jumps: it ends at {Numbers.Format(curve.Last)} and begins at {Numbers.Format(curve.First)}");
        bool closes = curve.Start == 0 && Math.Abs(curve.End - animation.Length) < 1e-6;
        return closes ? Curve.Read(words, line, context, loops: true) : curve;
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
        line.AddMistake(context, $"'{word}' is no colour over time: write .2:#FFFFFF80, the last two digits are the strength");
        return "0";
    }

    void ReadMotion(Line line, int bone, Motions.Motion motion, ScriptAnimation animation)
    {
        var use = new MotionUse(motion.Length, motion.Repeats, animation.Length, animation.Loops)
        {
            At = line.NumberOption("at", 0, context),
            Size = line.NumberOption("size", 1, context),
            Times = line.NumberOption("times", 1, context, 0, 100),
            Time = line.NumberOption("time", motion.Length, context),
            Until = line.NumberOption("until", animation.Length, context),
        };
        line.RejectUnknownOptions(context);
        foreach (var (channel, curve) in motion.Curves) animation.Add(bone, channel, new MotionCourse(curve, channel, use));
    }

    List<(double, int)> ReadLooks(Line line, IEnumerable<string> words, Func<string, int> find)
    {
        var keys = new List<(double, int)>();
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            double time = 0;
            if (parts.Length > 2 || parts.Length == 2 && !Numbers.TryParse(parts[0], out time)) line.AddMistake(context, $"'{word}' is no key: write time:look, or one look");
            string look = parts[^1] == "plain" ? "" : parts[^1];
            if (find(look) is >= 0 and var number) keys.Add((time, number));
            else line.AddMistake(context, $"there is no look '{look}'{Spelling.Suggest(look, puppet.Looks)}");
        }
        return keys;
    }

    void CheckNames(Line head)
    {
        if (puppet.Resting.Length > 0) CheckName(head, puppet.Resting, "to rest in");
        foreach (var line in animations)
        {
            if (line.Option("then") is { } then) CheckName(line, then, "to go on with");
            foreach (string during in line.Option("in")?.Split(',') ?? []) CheckName(line, during, "to lie over");
        }
    }

    void CheckName(Line line, string name, string wanted)
    {
        if (!names.Contains(name)) line.AddMistake(context, $"there is no animation '{name}' {wanted}{Spelling.Suggest(name, names)}");
    }
}
