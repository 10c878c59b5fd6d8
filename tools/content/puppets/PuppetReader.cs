using System.Numerics;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Reads a puppet's file and its drawing; <see cref="AnimationReader"/> reads how it moves. Whatever is not understood is a mistake with its place.</summary>
sealed class PuppetReader(string file, BuildContext context, Motions motions)
{
    static readonly string[] sections = ["puppet", "picture", "bones", "skin", "rest", "animation"];

    readonly PuppetScript puppet = new(Path.GetFileNameWithoutExtension(file));
    string[] colours = [];

    public PuppetScript Read(string text)
    {
        puppet.Sheet = new PartSheet(context);
        var lines = Line.Read(file, text, context);
        foreach (var line in lines)
            if (!sections.Contains(line.Word(0))) line.AddMistake(context, $"'{line.Word(0)}' is unknown here; there are {string.Join(", ", sections)}");
        var head = lines.Find(l => l.Word(0) == "puppet");
        if (head == null || head.Word(1) != puppet.Name)
        {
            (head ?? new Line(file, 1, 0)).AddMistake(context, $"the first line must be 'puppet {puppet.Name}', like the file");
            return puppet;
        }
        ReadHead(head);
        ReadDrawings(lines.Where(l => l.Word(0) == "picture").ToList(), head);
        puppet.Anchor = Numbers.ParsePoint(head.Option("anchor")) ?? puppet.Sheet.Size / 2;
        head.RejectUnknownOptions(context);
        ReadBones(lines.Find(l => l.Word(0) == "bones"), head);
        foreach (var line in lines.Where(l => l.Word(0) == "skin")) ReadSkin(line);
        new AnimationReader(puppet, context, motions).Read(lines, head);
        return puppet;
    }

    void ReadHead(Line head)
    {
        puppet.Resting = head.Option("resting") ?? "";
        colours = head.Option("colours")?.Split(',') ?? [];
        foreach (string colour in colours)
        {
            var swatches = Swatches.Of(context);
            if (!swatches.Has(colour)) head.AddMistake(context, $"there is no swatch '{colour}' in colours.txt{Spelling.Suggest(colour, swatches.Names)}");
            puppet.Skins.Add(new(colour, colour));
        }
    }

    /// <summary>The puppet's own drawing stands beside its file; else it is cut out of pictures.</summary>
    void ReadDrawings(List<Line> pictures, Line head)
    {
        string own = Path.ChangeExtension(file, "svg");
        if (File.Exists(Path.Combine(context.Content, own))) puppet.Sheet.AddDrawing(own);
        else if (pictures.Count == 0) head.AddMistake(context, $"there is no drawing: draw {Path.GetFileName(own)}, or name a 'picture'");
        foreach (var line in pictures)
        {
            string look = line.Option("as") ?? "", name = line.Word(1);
            line.RejectUnknownOptions(context);
            // Other things under the same names keep their own pivots.
            string prefix = line.Word(2) == "apart" ? $"{look}-" : "";
            puppet.NumberOf(look);
            if (!name.Contains('*')) AddPicture(line, name, look, prefix);
            else foreach (string colour in colours) AddPicture(line, name.Replace("*", colour), look.Length > 0 ? $"{look}.{colour}" : colour, prefix);
        }
        foreach (string look in puppet.Sheet.Parts.SelectMany(p => p.Looks.Keys).Distinct()) puppet.NumberOf(look);
    }

    void AddPicture(Line line, string name, string look, string prefix)
    {
        string? found = context.Files("pictures", $"{name}.svg").FirstOrDefault();
        if (found == null)
        {
            line.AddMistake(context, $"there is no picture '{name}'");
            return;
        }
        puppet.Sheet.AddPicture(found, look, prefix);
        puppet.CutFrom ??= PictureStep.GroupOf(found);
    }

    void ReadBones(Line? section, Line head)
    {
        var shadows = new List<(int Bone, string Under, Line Line)>();
        bool isCut = puppet.Sheet.Parts.Any(p => p.Pivot != null) || !File.Exists(Path.Combine(context.Content, Path.ChangeExtension(file, "svg")));
        if (section != null)
            foreach (var line in section.Children) ReadBone(line, -1, shadows);
        if (isCut) HangTheRest();
        foreach (var (bone, under, line) in shadows) puppet.Bones[bone].Under = puppet.FindBone(under, line, context);
        foreach (var part in puppet.Sheet.Parts)
            if (!puppet.Bones.Exists(b => b.Parts.Contains(part)))
                (section ?? head).AddMistake(context, $"no bone holds the part '{part.Name}': give it a line, or add it to a holds=");
    }

    void ReadBone(Line line, int parent, List<(int, string, Line)> shadows)
    {
        string name = line.Word(0);
        var own = puppet.Sheet.Parts.Where(p => p.Bone == name).ToList();
        if (Numbers.ParsePoint(line.Word(1)) is not { } pivot && (pivot = own.Find(p => p.Pivot != null)?.Pivot ?? default) == default)
            line.AddMistake(context, $"where does '{name}' turn? Write its pivot: {name} 64,64");
        if (puppet.Bone(name) >= 0) line.AddMistake(context, $"the bone '{name}' is there twice");
        var bone = new ScriptBone(name, parent, pivot) { Loose = line.NumberOption("loose", 0, context) };
        int number = puppet.Bones.Count;
        puppet.Bones.Add(bone);
        bone.Parts.AddRange(own);
        foreach (string held in line.Option("holds")?.Split(',') ?? [])
        {
            var parts = puppet.Sheet.Parts.Where(p => p.Bone == held).ToList();
            if (parts.Count == 0) line.AddMistake(context, $"there is no part '{held}' in the drawing{Spelling.Suggest(held, puppet.Sheet.Parts.Select(p => p.Bone))}");
            bone.Parts.AddRange(parts);
        }
        if (line.Option("under") is { } under) shadows.Add((number, under, line));
        line.RejectUnknownOptions(context);
        foreach (var below in line.Children) ReadBone(below, number, shadows);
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
        foreach (string bone in line.Options.Keys)
        {
            string look = line.Option(bone)!;
            if (puppet.FindBone(bone, line, context) is >= 0 and var number && puppet.FindLook(number, look, line, context) is >= 0 and var found) skin.Looks[number] = found;
        }
        puppet.Skins.Add(skin);
    }
}
