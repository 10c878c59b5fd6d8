using System.Collections.Concurrent;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>Renders every drawing and packs them, by group, into pages. It comes after the steps that want parts drawn.</summary>
sealed class PictureStep : IBuildStep
{
    const float SceneArea = 1e6f;

    public void Build(BuildContext context)
    {
        var jobs = context.Shared<PictureJobs>();
        foreach (string file in context.Files("pictures", "*.svg")) jobs.AddRange(DrawingParts.Of(JobOf(file, context)));
        RefuseDuplicates(jobs, context);

        var stretches = StretchList.Read(context, [.. jobs.Select(j => j.Name)]);
        var drawn = DrawAll(jobs, context);
        if (context.Mistakes.Count > 0) return;

        var binder = new PageBinder(context);
        foreach (var served in drawn.Where(d => d.Job.Group == ServedPictures.Group)) ServedPictures.Write(served, context);
        ProgramIcon.Write(drawn, context);
        var all = drawn.Where(d => d.Job.Group != ServedPictures.Group).OrderBy(d => d.Job.Name, StringComparer.Ordinal).Select(d => (Picture: d, Entry: Entry(d, stretches))).ToList();
        foreach (var group in all.GroupBy(p => PageGroup(p.Picture))) binder.Bind(group.Key, [.. group]);
        binder.Write();
        context.Write(PictureTable.File, PictureTable.Write([.. all.Select(p => p.Entry)]));
    }

    static PictureJob JobOf(string file, BuildContext context) =>
        new(Path.GetFileNameWithoutExtension(file), GroupOf(file), context.Read(file), file);

    /// <summary>Pictures share pages with those of their folder.</summary>
    public static string GroupOf(string file) => Path.GetDirectoryName(Path.GetRelativePath("pictures", file))!.Replace('\\', '/');

    static void RefuseDuplicates(PictureJobs jobs, BuildContext context)
    {
        foreach (var same in jobs.GroupBy(j => j.Name).Where(g => g.Count() > 1))
            context.AddMistake(same.Last().File, 1, $"a second picture is called '{same.Key}', beside {same.First().File}: rename one, the game asks for pictures by their plain names");
    }

    static ConcurrentBag<DrawnPicture> DrawAll(PictureJobs jobs, BuildContext context)
    {
        var drawings = new Drawings(context);
        var done = new ConcurrentBag<DrawnPicture>();
        // PERF: whole scenes take seconds; begun last, one of them would keep all others waiting.
        var longestFirst = jobs.OrderByDescending(j => j.Svg.Length);
        var progress = new Progress("pictures drawn", jobs.Count);
        BuildContext.ForEach(longestFirst, job =>
        {
            if (Draw(job, drawings, context) is { } picture) done.Add(picture);
            progress.OneMore();
        });
        return done;
    }

    public static DrawnPicture? Draw(PictureJob job, Drawings drawings, BuildContext context)
    {
        if (drawings.MadeOf(job) is not { } madeOf) return null;
        string key = DrawnPicture.KeyOf([Renderer.Version, .. madeOf]);
        string? file = context.GetCachedFile("pictures", [key], () =>
        {
            if (drawings.Assemble(job) is not { } drawing) return null;
            byte[]? picture = Renderer.Render(drawing);
            if (drawing.Width * drawing.Height > SceneArea) BuildContext.CollectGarbage();
            if (picture != null) return picture;
            context.AddMistake(job.File, 1, $"nothing of '{job.Name}' is to be seen: draw something or delete it");
            return null;
        });
        return file == null ? null : new(job, RenderedPicture.Of(file), key);
    }

    static string PageGroup(DrawnPicture d) => d.IsLarge ? d.Job.Name.Replace('#', '-') : d.Job.Group;

    static PictureEntry Entry(DrawnPicture d, Dictionary<string, PictureStretch> stretches) =>
        new(d.Job.Name, d.Job.Group, d.Pixels.Width, d.Pixels.Height, d.Pixels.Anchor, d.Pixels.Place, stretches.GetValueOrDefault(d.Job.Name),
            new PictureCut[PictureTable.Densities.Length]);
}
