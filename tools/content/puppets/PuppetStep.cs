using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Puppets: a drawing cut into parts and a file that says how they move become poses, lengths and events.</summary>
sealed class PuppetStep : IBuildStep
{
    const string Folder = "puppets";

    public void Build(Workshop shop)
    {
        var motions = Motions.Read(shop);
        var known = KnownNames.Read(shop);
        string[] files = shop.Files(Folder, "*.puppet");
        var drawn = new List<PictureJob>[files.Length];
        Workshop.ForEach(Enumerable.Range(0, files.Length), i => drawn[i] = Build(files[i], motions, known, shop));
        shop.Shared<PictureJobs>().AddRange(drawn.SelectMany(jobs => jobs));
    }

    static List<PictureJob> Build(string file, Motions motions, KnownNames known, Workshop shop)
    {
        string text = shop.Read(file);
        int mistakes = shop.Mistakes.Count;
        var puppet = new PuppetReader(file, shop, motions).Read(text);
        known.Check(puppet, file);
        if (shop.Mistakes.Count > mistakes) return [];
        var pictures = new PuppetPictures(puppet, puppet.CutFrom ?? Group(file), file);
        var parts = pictures.Parts();
        byte[] built = shop.Kept(Folder, [PuppetBaker.Version, file, text, motions.Text, .. pictures.Jobs.Select(j => j.Svg)],
            () => Bake(puppet, parts, [.. pictures.Jobs.Select(j => j.Name)]));
        shop.Write($"{PuppetFile.Folder}/{puppet.Name}", built);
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
