using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>
/// Reads a puppet's file and its drawings. The animations are read by <see cref="AnimationReader"/>. How such a file is written is
/// explained in <c>content/puppets/README.md</c>.
/// </summary>
sealed class PuppetReader(string file, BuildContext context, Motions motions)
{
    static readonly string[] sections = ["puppet", "picture", "bones", "skin", "rest", "animation"];

    readonly PuppetScript puppet = new(Path.GetFileNameWithoutExtension(file));

    /// <summary>The puppet's own drawing, beside its file. Puppets that are cut out of pictures of the game have none.</summary>
    readonly string drawingFile = Path.ChangeExtension(file, "svg");

    /// <summary>The swatches in which the puppet exists, from its first line.</summary>
    string[] colours = [];

    /// <summary>Reads everything that the puppet's file says.</summary>
    public PuppetScript Read(string text)
    {
        puppet.Sheet = new PartSheet(context);
        var lines = Line.Read(file, text, context);
        foreach (var line in lines)
        {
            if (!sections.Contains(line.Word(0)))
                line.AddMistake(context, $"'{line.Word(0)}' is unknown here; there are {string.Join(", ", sections)}");
        }
        var head = lines.Find(line => line.Word(0) == "puppet");
        if (head == null || head.Word(1) != puppet.Name)
        {
            int lineNumber = head == null ? 1 : head.Number;
            context.AddMistake(file, lineNumber, $"the first line must be 'puppet {puppet.Name}', like the file");
            return puppet;
        }
        ReadHead(head);
        ReadDrawings(lines.FindAll(line => line.Word(0) == "picture"), head);
        puppet.Anchor = Numbers.ParsePoint(head.Option("anchor")) ?? puppet.Sheet.Size / 2;
        head.RejectUnknownOptions(context);
        ReadBones(lines.Find(line => line.Word(0) == "bones"), head);
        foreach (var line in lines.Where(line => line.Word(0) == "skin")) ReadSkin(line);
        new AnimationReader(puppet, context, motions).Read(lines, head);
        return puppet;
    }

    /// <summary>Reads the puppet's first line. Each of its colours becomes a skin.</summary>
    void ReadHead(Line head)
    {
        puppet.RestingAnimation = head.Option("resting") ?? "";
        colours = head.Option("colours")?.Split(',') ?? [];
        foreach (string colour in colours)
        {
            var swatches = Swatches.Of(context);
            if (!swatches.Has(colour))
                head.AddMistake(context, $"there is no swatch '{colour}' in colours.txt{Spelling.Suggest(colour, swatches.Names)}");
            puppet.Skins.Add(new(Name: colour, Swatch: colour));
        }
    }

    /// <summary>Reads the puppet's own drawing, if it has one, and all pictures that the file names.</summary>
    void ReadDrawings(List<Line> pictureLines, Line head)
    {
        if (context.Has(drawingFile)) puppet.Sheet.AddDrawing(drawingFile);
        else if (pictureLines.Count == 0)
            head.AddMistake(context, $"there is no drawing: draw {Path.GetFileName(drawingFile)}, or name a 'picture'");
        foreach (var line in pictureLines) ReadPictureLine(line);
        // Single parts can have looks that the file's picture lines don't mention, like "closed" for the eyes.
        foreach (string look in puppet.Sheet.Parts.SelectMany(part => part.SvgByLook.Keys).Distinct()) puppet.AddLook(look);
    }

    /// <summary>
    /// Adds the parts of a picture to the puppet. With the line <c>picture chest-open as=open</c>, the picture "chest-open" is used while
    /// the puppet is open.
    /// </summary>
    void ReadPictureLine(Line line)
    {
        string picture = line.Word(1);
        string look = line.Option("as") ?? "";  // the normal look has no name
        line.RejectUnknownOptions(context);
        puppet.AddLook(look);

        // With "picture chest-open apart as=open", the parts get new names: "lid" becomes "open-lid". So the lid of the open chest can have
        // other animations than the lid of the closed one.
        bool getsNewNames = line.Word(2) == "apart";
        string prefix = getsNewNames ? $"{look}-" : "";

        if (!picture.Contains('*'))
        {
            AddPicture(line, picture, look, prefix);
            return;
        }
        // "picture flower-*" stands for a picture in each colour of the puppet: flower-red, flower-blue and so on.
        foreach (string colour in colours)
            AddPicture(line, picture.Replace("*", colour), PuppetScript.LookNameInSkin(look, colour), prefix);
    }

    /// <summary>Cuts one of the game's pictures into parts, and adds them to the puppet.</summary>
    void AddPicture(Line line, string name, string look, string prefix)
    {
        string? pictureFile = context.Files("pictures", $"{name}.svg").FirstOrDefault();
        if (pictureFile == null)
        {
            line.AddMistake(context, $"there is no picture '{name}'");
            return;
        }
        puppet.Sheet.AddPicture(pictureFile, look, prefix);
        puppet.PictureGroup ??= PictureStep.GroupOf(pictureFile);  // all parts of the puppet join the group of its first picture
    }

    /// <summary>Reads the puppet's bones. Reports a mistake for every part of the drawing that has no bone to move it.</summary>
    void ReadBones(Line? section, Line head)
    {
        var shadowBones = new List<(int Index, string ShadowOf, Line Line)>();
        if (section != null)
        {
            foreach (var line in section.Children) ReadBone(line, parent: -1, shadowBones);
        }

        if (IsCutFromPictures) AddMissingBones();  // such a puppet needn't list its bones

        // Each shadow belongs to another bone. That bone can be listed below the shadow, so it is looked up when all bones are known.
        foreach (var (index, shadowOf, line) in shadowBones)
            puppet.Bones[index].ShadowOf = puppet.FindBone(shadowOf, line, context);

        var lineOfMistake = section ?? head;
        foreach (var part in puppet.Sheet.Parts)
        {
            if (HasBone(part)) continue;
            lineOfMistake.AddMistake(context, $"no bone holds the part '{part.Name}': give it a line, or add it to a holds=");
        }
    }

    /// <summary>
    /// Whether the puppet is made of pictures of the game. Then it has no drawing of its own, or it has parts with pivots, which are only
    /// written in those pictures.
    /// </summary>
    bool IsCutFromPictures => !context.Has(drawingFile) || puppet.Sheet.Parts.Any(part => part.Pivot != null);

    bool HasBone(DrawnPart part) => puppet.Bones.Exists(bone => bone.Parts.Contains(part));

    /// <summary>The parts with this name. There are several if other parts are drawn between the shapes of a group.</summary>
    List<DrawnPart> FindParts(string name) => [.. puppet.Sheet.Parts.Where(part => part.BaseName == name)];

    /// <summary>Reads a bone and those below it, which it carries.</summary>
    /// <param name="parent">The index of the bone that carries this one, or -1.</param>
    /// <param name="shadowBones">Bones that are shadows on the ground are added here.</param>
    void ReadBone(Line line, int parent, List<(int Index, string ShadowOf, Line Line)> shadowBones)
    {
        string name = line.Word(0);
        var ownParts = FindParts(name);

        var writtenPivot = Numbers.ParsePoint(line.Word(1));
        var drawnPivot = ownParts.Find(part => part.Pivot != null)?.Pivot ?? default;  // 0,0 if the drawing has none
        if (writtenPivot == null && drawnPivot == default)
            line.AddMistake(context, $"where does '{name}' turn? Write its pivot: {name} 64,64");
        var pivot = writtenPivot ?? drawnPivot;

        if (puppet.IndexOfBone(name) >= 0) line.AddMistake(context, $"the bone '{name}' is there twice");
        var bone = new ScriptBone(name, parent, pivot) { Looseness = line.NumberOption("loose", context, otherwise: 0) };
        int index = puppet.Bones.Count;
        puppet.Bones.Add(bone);
        bone.Parts.AddRange(ownParts);
        foreach (string partName in line.Option("holds")?.Split(',') ?? [])
        {
            var heldParts = FindParts(partName);
            if (heldParts.Count == 0)
            {
                string suggestion = Spelling.Suggest(partName, puppet.Sheet.Parts.Select(part => part.BaseName));
                line.AddMistake(context, $"there is no part '{partName}' in the drawing{suggestion}");
            }
            bone.Parts.AddRange(heldParts);
        }
        string? shadowOf = line.Option("under");  // "under=body" makes this bone the shadow that the body throws on the ground
        if (shadowOf != null) shadowBones.Add((index, shadowOf, line));
        line.RejectUnknownOptions(context);
        foreach (var child in line.Children) ReadBone(child, index, shadowBones);
    }

    /// <summary>
    /// Gives a bone to every part that has none. The new bones are carried by the bone of the group that contains the part, or else by the
    /// outermost bone.
    /// </summary>
    void AddMissingBones()
    {
        int outermost = puppet.Bones.FindIndex(bone => bone.Parent < 0 && bone.Name != "shadow");
        if (outermost < 0)
        {
            outermost = puppet.Bones.Count;
            var pivot = puppet.Sheet.Size * new Vector2(.5f, .9f);  // in the middle, near the lower edge
            puppet.Bones.Add(new("all", Parent: -1, pivot));
        }
        foreach (var part in puppet.Sheet.Parts)
        {
            if (HasBone(part)) continue;
            int index = puppet.IndexOfBone(part.BaseName);  // parts with the same BaseName share a bone
            if (index < 0)
            {
                index = puppet.Bones.Count;
                puppet.Bones.Add(NewBoneFor(part, outermost));
            }
            puppet.Bones[index].Parts.Add(part);
        }
    }

    ScriptBone NewBoneFor(DrawnPart part, int outermost)
    {
        var pivot = part.Pivot ?? puppet.Bones[outermost].Pivot;
        // A shadow isn't carried by any bone, because it stays on the ground.
        if (part.Name == "shadow") return new(part.BaseName, -1, pivot) { ShadowOf = outermost };
        int parent = part.Parent.Length > 0 ? puppet.IndexOfBone(part.Parent) : -1;
        return new(part.BaseName, parent >= 0 ? parent : outermost, pivot);
    }

    /// <summary>Reads a skin. Each option names a bone and the look that it has in this skin.</summary>
    void ReadSkin(Line line)
    {
        var skin = new ScriptSkin(line.Word(1), Swatch: "");  // without a swatch, the skin keeps the colours of the drawing
        foreach (string boneName in line.Options.Keys)
        {
            string lookName = line.Option(boneName)!;
            int bone = puppet.FindBone(boneName, line, context);
            if (bone >= 0) skin.LookOfBone[bone] = puppet.GetOrAddLook(bone, lookName, line, context);
        }
        puppet.Skins.Add(skin);
    }
}
