using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Puppets: a drawing cut into parts and a file that says how they move become poses, lengths and events.</summary>
sealed class PuppetStep : IBuildStep
{
    const string Folder = "puppets";

    public void Build(BuildContext context)
    {
        var motions = Motions.Read(context);
        var known = KnownNames.Read(context);
        string[] files = context.Files(Folder, "*.puppet");
        var drawn = new List<PictureJob>[files.Length];
        BuildContext.ForEach(Enumerable.Range(0, files.Length), i => drawn[i] = Build(files[i], motions, known, context));
        context.Shared<PictureJobs>().AddRange(drawn.SelectMany(jobs => jobs));
    }

    static List<PictureJob> Build(string file, Motions motions, KnownNames known, BuildContext context)
    {
        string text = context.Read(file);
        int mistakes = context.Mistakes.Count;
        var puppet = new PuppetReader(file, context, motions).Read(text);
        known.Check(puppet, file);
        if (context.Mistakes.Count > mistakes) return [];
        var pictures = new PuppetPictures(puppet, puppet.CutFrom ?? Group(file), file);
        var parts = pictures.Parts();
        byte[] built = context.GetCached(Folder, [PuppetBaker.Version, file, text, motions.Text, .. pictures.Jobs.Select(j => j.Svg)],
            () => Bake(puppet, parts, [.. pictures.Jobs.Select(j => j.Name)]));
        context.Write($"{PuppetFile.Folder}/{puppet.Name}", built);
        return pictures.Jobs;
    }

    /// <summary>A folder's puppets share pages with the pictures of a folder of that name; people come one by one.</summary>
    static string Group(string file)
    {
        string folder = Path.GetFileName(Path.GetDirectoryName(file)!);
        return folder == "people" ? $"people/{Path.GetFileNameWithoutExtension(file)}" : folder;
    }

    static byte[] Bake(PuppetScript puppet, PuppetPart[] parts, string[] pictures)
    {
        var baker = new PuppetBaker(puppet);
        return PuppetFile.Write([.. puppet.Animations.Select(Known)], new()
        {
            Size = puppet.Sheet.Size,
            Anchor = puppet.Anchor,
            Bones = [.. puppet.Bones.Select(b => new PuppetBone(b.Name, b.Parent, b.Pivot))],
            Skins = [.. puppet.Skins.Select(s => s.Name)],
            LookCount = puppet.Looks.Count,
            Parts = parts,
            Pictures = pictures,
            RestPose = baker.Rest(),
            RestAnimation = puppet.Animations.FindIndex(a => a.Name == puppet.Resting),
            Motions = [.. puppet.Animations.Select(baker.Bake)],
        });
    }

    static PuppetAnimation Known(ScriptAnimation a) => new(a.Name, a.Length, a.Loops, a.Then)
    {
        Marks = [.. a.Marks],
        CrossFade = a.Mix,
        MinPause = a.Pause.Least,
        MaxPause = a.Pause.Most,
        OnlyDuring = a.During,
        StartsAtRandomPoint = a.BeginsAnywhere,
    };
}
