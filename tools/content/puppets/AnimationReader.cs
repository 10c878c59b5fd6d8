using System.Globalization;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads the resting pose and the animations of a puppet. Its bones and looks must have been read before: see <see cref="PuppetReader"/>.
/// </summary>
sealed class AnimationReader(PuppetScript puppet, BuildContext context, Motions motions)
{
    readonly HashSet<string> animationNames = new(StringComparer.OrdinalIgnoreCase);
    List<Line> animationLines = [];

    /// <param name="lines">All lines of the puppet's file that aren't indented.</param>
    /// <param name="head">The line with the puppet's name.</param>
    public void Read(List<Line> lines, Line head)
    {
        animationLines = lines.FindAll(line => line.Word(0) == "animation");
        // The lines below "rest" describe the pose in which the puppet rests.
        foreach (var restLine in lines.Where(line => line.Word(0) == "rest"))
        {
            foreach (var line in restLine.Children) ReadTrack(line, puppet.Rest);
        }
        foreach (var line in animationLines) ReadAnimation(line);
        CheckReferences(head);
    }

    void ReadAnimation(Line line)
    {
        if (!Numbers.TryParse(line.Word(2), out double length) || length <= 0)
        {
            line.AddMistake(context, "write 'animation NAME SECONDS'");
            return;
        }
        bool loops = line.Word(3) == "loops", startsAnywhere = line.Word(4) == "anywhere";
        int expectedWords = 3 + (loops ? 1 : 0) + (startsAnywhere ? 1 : 0);
        if (line.Words.Count > expectedWords)
            line.AddMistake(context, "after the length only 'loops' can stand, and after it 'anywhere'");

        // Poses are stored sixty times a second. If a loop ended between two of them, it would jump.
        double frames = length * 60, wholeFrames = Math.Round(length * 60);
        if (loops && Math.Abs(frames - wholeFrames) > .01)
        {
            string better = Numbers.Format(wholeFrames / 60);
            line.AddMistake(context, $"a loop of {Numbers.Format(length)} s would jump: make it {better}, whole sixtieths");
        }

        var animation = new ScriptAnimation(line.Word(1), length, loops)
        {
            Next = line.Option("then") ?? "",
            CrossFade = line.NumberOption("mix", context, otherwise: .12, min: 0, max: 5),
            Pause = line.RangeOption("sometimes", context, otherwise: 0),
            OnlyDuring = line.Option("in")?.Split(',') ?? [],
            StartsAtRandomPoint = startsAnywhere,
            LineNumber = line.Number,
        };
        string modelName = line.Option("like") ?? "";
        line.RejectUnknownOptions(context);
        if (!animationNames.Add(animation.Name)) line.AddMistake(context, $"the animation '{animation.Name}' is there twice");

        // With like=NAME, the animation begins with all lines of another one.
        var model = animationLines.Find(other => other.Word(1) == modelName);
        if (modelName.Length > 0 && model == null)
            line.AddMistake(context, $"there is no animation '{modelName}' to be like{Spelling.Suggest(modelName, animationNames)}");
        if (model != null)
        {
            foreach (var child in model.Children) ReadAnimationLine(child, animation);
        }
        foreach (var child in line.Children) ReadAnimationLine(child, animation);
        animation.Marks.Sort((a, b) => a.Time.CompareTo(b.Time));
        puppet.Animations.Add(animation);
    }

    void ReadAnimationLine(Line line, ScriptAnimation animation)
    {
        switch (line.Word(0))
        {
            case "event" or "sound" or "burst": ReadMark(line, animation); break;
            case "look": ReadLookOfWholePuppet(line, animation); break;
            default: ReadTrack(line, animation); break;
        }
    }

    /// <summary>Reads an event, a sound or a burst that happens at a certain time of the animation.</summary>
    void ReadMark(Line line, ScriptAnimation animation)
    {
        bool isTime = Numbers.TryParse(line.Word(1), out double time) && time >= 0 && time <= animation.Length;
        if (!isTime || line.Words.Count != 3)
        {
            line.AddMistake(context, $"write '{line.Word(0)} TIME NAME', with a time from 0 to {Numbers.Format(animation.Length)}");
            return;
        }
        var kind = Enum.Parse<MarkKind>(line.Word(0), ignoreCase: true);
        string name = line.Word(2);
        string bone = line.Option("on") ?? "";
        if (bone.Length > 0) puppet.FindBone(bone, line, context);  // reports a mistake if there is no such bone
        line.RejectUnknownOptions(context);
        animation.Marks.Add(new(time, kind, name, bone));
        if (kind != MarkKind.Event) context.Shared<EffectRequests>().Add(kind, name, line);
    }

    /// <summary>Reads a line that changes the look of the whole puppet. It sets the look of every bone.</summary>
    void ReadLookOfWholePuppet(Line line, ScriptAnimation animation)
    {
        var keys = ReadLooks(line, line.Words.Skip(1), look => puppet.LookNames.IndexOf(look));
        for (int bone = 0; bone < puppet.Bones.Count; bone++) animation.Add(bone, Channel.Show, new LookTrack(keys));
    }

    /// <summary>
    /// Reads a line that moves a bone. After the bone's name it has either a <see cref="Channel"/> with its values over time, or the name
    /// of a ready motion.
    /// </summary>
    void ReadTrack(Line line, ScriptAnimation animation)
    {
        int bone = puppet.FindBone(line.Word(0), line, context);
        if (bone < 0) return;
        string name = line.Word(1);
        if (Channels.ByName.TryGetValue(name, out var channel))
        {
            ReadChannel(line, bone, channel, animation);
            return;
        }
        var motion = motions.Find(name);
        if (motion != null)
        {
            ReadMotion(line, bone, motion, animation);
            return;
        }
        string channels = string.Join(", ", Channels.ByName.Keys);
        string suggestion = Spelling.Suggest(name, motions.Names.Concat(Channels.ByName.Keys));
        line.AddMistake(context, $"'{name}' is neither a channel ({channels}) nor a motion{suggestion}");
    }

    /// <summary>Reads how one property of a bone, such as its rotation or its picture, changes over time.</summary>
    void ReadChannel(Line line, int bone, Channel channel, ScriptAnimation animation)
    {
        line.RejectUnknownOptions(context);
        var words = line.Words.Skip(2);
        if (channel == Channel.Show)
        {
            // The look of a single bone replaces the one that a 'look' line has set for the whole puppet.
            animation.Tracks.Remove((bone, Channel.Show));
            var keys = ReadLooks(line, words, look => puppet.GetOrAddLook(bone, look, line, context));
            animation.Add(bone, channel, new LookTrack(keys));
        }
        else if (channel == Channel.Tint)
        {
            ReadTint(line, words, bone, animation);
        }
        else
        {
            var curve = ReadCurve(line, words, channel, animation);
            if (curve != null) animation.Add(bone, channel, new CurveTrack(curve));
        }
    }

    /// <summary>Reads a curve, and checks that it isn't longer than the animation and, in a loop, ends where it begins.</summary>
    /// <returns>Null if the curve can't be read.</returns>
    Curve? ReadCurve(Line line, IEnumerable<string> words, Channel channel, ScriptAnimation animation)
    {
        var curve = Curve.Read(words, line, context);
        if (curve == null) return null;
        if (curve.EndTime > animation.Length + 1e-6)
            line.AddMistake(context, $"a key at {Numbers.Format(curve.EndTime)} lies after the end at {Numbers.Format(animation.Length)}");
        if (!animation.Loops) return curve;

        double jump = Math.Abs(curve.EndValue - curve.StartValue);
        if (channel == Channel.Turn) jump %= 360;  // a full turn looks the same
        if (jump > .001)
        {
            string last = Numbers.Format(curve.EndValue), first = Numbers.Format(curve.StartValue);
            line.AddMistake(context, $"the loop jumps: it ends at {last} and begins at {first}");
        }

        // A curve that lasts as long as the animation is read again as a loop. This makes it smooth where its end meets its start.
        bool lastsWholeAnimation = curve.StartTime == 0 && Math.Abs(curve.EndTime - animation.Length) < 1e-6;
        return lastsWholeAnimation ? Curve.Read(words, line, context, loops: true) : curve;
    }

    /// <summary>Reads colours over time, such as <c>.2:#FFFFFF80</c>. Each pair of digits gets a curve of its own.</summary>
    void ReadTint(Line line, IEnumerable<string> words, int bone, ScriptAnimation animation)
    {
        // A colour is written as #RRGGBBAA. These numbers say where each pair of digits begins.
        var red = ReadTwoDigits(1);
        var green = ReadTwoDigits(3);
        var blue = ReadTwoDigits(5);
        var strength = ReadTwoDigits(7);
        if (red == null || green == null || blue == null || strength == null) return;
        animation.Add(bone, Channel.Tint, new TintTrack(red, green, blue, strength));

        Curve? ReadTwoDigits(int position)
        {
            var keys = words.Select(word => ReplaceColourByOneOfItsValues(word, position, line));
            return ReadCurve(line, keys, Channel.Tint, animation);
        }
    }

    /// <summary>
    /// Reads a time and a colour, such as <c>.2:#FFFFFF80</c>, and replaces the colour by one of its four values: red, green, blue or
    /// strength. For the strength, the result is <c>.2:128</c>, because hexadecimal 80 is 128.
    /// </summary>
    /// <param name="position">Where the two digits of the value begin, counted from the <c>#</c>: 7 for the strength.</param>
    string ReplaceColourByOneOfItsValues(string key, int position, Line line)
    {
        int start = key.IndexOf('#');
        int end = start + "#RRGGBBAA".Length;
        bool isComplete = start >= 0 && key.Length >= end;
        if (!isComplete || !int.TryParse(key.AsSpan(start + position, 2), NumberStyles.HexNumber, null, out int value))
        {
            line.AddMistake(context, $"'{key}' is no colour over time: write .2:#FFFFFF80, the last two digits are the strength");
            return "0";
        }
        return $"{key[..start]}{value}{key[end..]}";
    }

    /// <summary>
    /// Reads a line that lets a bone play a ready motion. A cycle, such as breathing, is repeated until the time <c>until</c>. Any other
    /// motion is played as often as <c>times</c> says.
    /// </summary>
    void ReadMotion(Line line, int bone, Motions.Motion motion, ScriptAnimation animation)
    {
        var use = new MotionUse(motion.Length, motion.IsCycle, animation.Length, animation.Loops)
        {
            RoundStart = line.NumberOption("at", context, otherwise: 0),  // in seconds from the start of the animation
            Strength = line.NumberOption("size", context, otherwise: 1),
            Rounds = line.NumberOption("times", context, otherwise: 1, min: 0, max: 100),
            RoundSeconds = line.NumberOption("time", context, otherwise: motion.Length),
            CycleEnd = line.NumberOption("until", context, otherwise: animation.Length),
        };
        line.RejectUnknownOptions(context);
        foreach (var (channel, curve) in motion.Curves) animation.Add(bone, channel, new MotionTrack(curve, channel, use));
    }

    /// <summary>Reads looks over time, such as <c>0:plain .2:open</c>, or a single look without a time.</summary>
    /// <param name="findLook">Returns the number of a look, or -1 if there is none of this name.</param>
    List<(double Time, int Look)> ReadLooks(Line line, IEnumerable<string> words, Func<string, int> findLook)
    {
        var keys = new List<(double, int)>();
        foreach (string word in words)
        {
            string[] parts = word.Split(':');
            double time = 0;
            bool hasTime = parts.Length == 2 && Numbers.TryParse(parts[0], out time);
            bool isKey = hasTime || parts.Length == 1;
            if (!isKey) line.AddMistake(context, $"'{word}' is no key: write time:look, or one look");

            // The name of the look is checked even after a mistake, so that a wrong name is reported too.
            string look = parts[^1] == "plain" ? "" : parts[^1];  // the normal look has no name
            int number = findLook(look);
            if (number >= 0) keys.Add((time, number));
            else line.AddMistake(context, $"there is no look '{look}'{Spelling.Suggest(look, puppet.LookNames)}");
        }
        return keys;
    }

    /// <summary>Checks the names of animations that other lines refer to. This is done last, when all names are known.</summary>
    void CheckReferences(Line head)
    {
        if (puppet.RestingAnimation.Length > 0) CheckReference(head, puppet.RestingAnimation, purpose: "to rest in");
        foreach (var line in animationLines)
        {
            string? next = line.Option("then");
            if (next != null) CheckReference(line, next, purpose: "to go on with");
            // A blink, for example, is played on top of other animations. The option "in" names them.
            foreach (string during in line.Option("in")?.Split(',') ?? []) CheckReference(line, during, purpose: "to lie over");
        }
    }

    /// <param name="purpose">What the animation is needed for, for the message.</param>
    void CheckReference(Line line, string name, string purpose)
    {
        if (animationNames.Contains(name)) return;
        line.AddMistake(context, $"there is no animation '{name}' {purpose}{Spelling.Suggest(name, animationNames)}");
    }
}
