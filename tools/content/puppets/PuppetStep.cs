using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Builds the puppets, which are the game's animated figures. It reads their files in <c>puppets/</c>, calculates the poses of their
/// animations, and hands their parts to the <see cref="PictureStep"/>.
/// </summary>
sealed class PuppetStep : IBuildStep
{
    const string Folder = "puppets";

    public void Build(BuildContext context)
    {
        var motions = Motions.Read(context);
        var requiredNames = RequiredNames.Read(context);
        string[] files = context.Files(Folder, "*.puppet");
        // The puppets are built in parallel, but their pictures are always added in the same order.
        var pictureJobs = new List<PictureJob>[files.Length];
        var indexes = Enumerable.Range(0, files.Length);
        BuildContext.ForEach(indexes, i => pictureJobs[i] = BuildPuppet(files[i], motions, requiredNames, context));
        context.Shared<PictureJobs>().AddRange(pictureJobs.SelectMany(jobs => jobs));
    }

    /// <summary>Reads and checks a puppet, and writes the file that the game reads.</summary>
    /// <returns>The pictures that the puppet needs.</returns>
    static List<PictureJob> BuildPuppet(string file, Motions motions, RequiredNames requiredNames, BuildContext context)
    {
        string text = context.Read(file);
        int mistakesBefore = context.Mistakes.Count;
        var puppet = new PuppetReader(file, context, motions).Read(text);
        requiredNames.Check(puppet, file);
        // Puppets are built at the same time, so a new mistake may be another puppet's. The build fails in both cases.
        bool hasMistakes = context.Mistakes.Count > mistakesBefore;
        if (hasMistakes) return [];

        var pictures = new PuppetPictures(puppet, puppet.PictureGroup ?? GroupOf(file), file);
        var parts = pictures.MakeParts();
        string[] inputs = [PuppetBaker.Version, file, text, motions.Text, .. puppet.Sheet.Sources];
        byte[] bytes = context.GetCached(Folder, inputs, () => Bake(puppet, parts, [.. pictures.Jobs.Select(job => job.Name)]));
        context.Write($"{PuppetFile.Folder}/{puppet.Name}", bytes);
        return pictures.Jobs;
    }

    /// <summary>
    /// The group of a puppet's pictures. Puppets in the same folder are loaded together, with the pictures of the folder of that name.
    /// People are loaded one by one, because there are many, and few are seen at the same time.
    /// </summary>
    static string GroupOf(string file)
    {
        string folder = Path.GetFileName(Path.GetDirectoryName(file)!);
        return folder == "people" ? $"people/{Path.GetFileNameWithoutExtension(file)}" : folder;
    }

    /// <summary>Returns the puppet's file for the game.</summary>
    static byte[] Bake(PuppetScript puppet, PuppetPart[] parts, string[] pictures)
    {
        var baker = new PuppetBaker(puppet);
        return PuppetFile.Write([.. puppet.Animations.Select(DescribeAnimation)], new()
        {
            Size = puppet.Sheet.Size,
            Anchor = puppet.Anchor,
            Bones = [.. puppet.Bones.Select(bone => new PuppetBone(bone.Name, bone.Parent, bone.Pivot))],
            Skins = [.. puppet.Skins.Select(skin => skin.Name)],
            LookCount = puppet.LookNames.Count,
            Parts = parts,
            Pictures = pictures,
            RestPose = baker.RestPose(),
            RestAnimation = puppet.Animations.FindIndex(animation => animation.Name == puppet.RestingAnimation),
            Motions = [.. puppet.Animations.Select(baker.Bake)],
        });
    }

    static PuppetAnimation DescribeAnimation(ScriptAnimation animation) => new(
        animation.Name, animation.Length, animation.Loops, animation.Next)
    {
        Marks = [.. animation.Marks],
        CrossFade = animation.CrossFade,
        MinPause = animation.Pause.Min,
        MaxPause = animation.Pause.Max,
        OnlyDuring = animation.OnlyDuring,
        StartsAtRandomPoint = animation.StartsAtRandomPoint,
    };
}
