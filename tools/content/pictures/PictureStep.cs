using System.Collections.Concurrent;
using Wemble.Host;

namespace Wemble.ContentBuilder;

/// <summary>
/// Renders all drawings and packs them into pages. It must run after the steps that add their own drawings to <see cref="PictureJobs"/>.
/// </summary>
sealed class PictureStep : IBuildStep
{
    public void Build(BuildContext context)
    {
        context.ReportUnreadFiles("pictures", [".png", ".jpg", ".jpeg", ".webp", ".gif"], "draw it as an .svg file");
        var jobs = context.Shared<PictureJobs>();
        foreach (string file in context.Files("pictures", "*.svg"))
        {
            var job = new PictureJob(Path.GetFileNameWithoutExtension(file), GroupOf(file), context.Read(file), file);
            jobs.AddRange(DrawingParts.Split(job));
        }
        ReportDuplicateNames(jobs, context);

        // Which ends of panels and buttons keep their shape when the game stretches them.
        var stretches = StretchList.Read(context, [.. jobs.Select(job => job.Name)]);
        var finished = RenderAll(jobs, context);
        if (context.Mistakes.Count > 0) return;

        // Served pictures aren't in the game's table of pictures. It downloads them from its server.
        foreach (var served in finished.Where(picture => picture.Job.Group == ServedPictures.Group)) ServedPictures.Write(served, context);
        ProgramIcon.Write(finished, context);

        var toPack = finished
            .Where(picture => picture.Job.Group != ServedPictures.Group)
            .OrderBy(picture => picture.Job.Name, StringComparer.Ordinal)
            .Select(picture => (Picture: picture, Entry: NewEntry(picture, stretches)))
            .ToList();
        var pageWriter = new PageWriter(context);
        foreach (var group in toPack.GroupBy(p => PageGroupOf(p.Picture))) pageWriter.AddGroup(group.Key, [.. group]);
        pageWriter.Write();
        context.Write(PictureTable.File, PictureTable.Write([.. toPack.Select(p => p.Entry)]));
    }

    /// <summary>The group of a picture is its folder below <c>pictures/</c>.</summary>
    public static string GroupOf(string file) => Path.GetDirectoryName(Path.GetRelativePath("pictures", file))!.Replace('\\', '/');

    static void ReportDuplicateNames(PictureJobs jobs, BuildContext context)
    {
        foreach (var sameName in jobs.GroupBy(job => job.Name).Where(group => group.Count() > 1))
        {
            string problem = $"a second picture is called '{sameName.Key}', beside {sameName.First().File}";
            context.AddMistake(sameName.Last().File, 1, $"{problem}: rename one, the game asks for pictures by their plain names");
        }
    }

    static ConcurrentBag<FinishedPicture> RenderAll(PictureJobs jobs, BuildContext context)
    {
        var drawings = new Drawings(context);
        var finished = new ConcurrentBag<FinishedPicture>();
        // PERF: large scenes take seconds. They start first, because otherwise the build would wait for one of them at the end.
        var longestFirst = jobs.OrderByDescending(job => job.Svg.Length);
        var progress = new Progress("pictures drawn", jobs.Count);
        BuildContext.ForEach(longestFirst, job =>
        {
            var picture = Render(job, drawings, context);
            if (picture != null) finished.Add(picture.Value);
            progress.CountOne();
        });
        return finished;
    }

    /// <summary>Renders a drawing, or takes the picture from the cache.</summary>
    /// <returns>Null after a mistake.</returns>
    public static FinishedPicture? Render(PictureJob job, Drawings drawings, BuildContext context)
    {
        var inputs = drawings.InputsOf(job);
        if (inputs == null) return null;
        string key = FinishedPicture.HashOf([Renderer.Version, .. inputs]);
        string? file = context.GetCachedFile("pictures", [key], () =>
        {
            var drawing = drawings.Assemble(job);
            if (drawing == null) return null;
            byte[]? rendered = Renderer.Render(drawing);
            bool leavesMuchGarbage = drawing.Width * drawing.Height > 1e6f;
            if (leavesMuchGarbage) BuildContext.CollectGarbage();
            if (rendered == null) context.AddMistake(job.File, 1, $"nothing of '{job.Name}' is to be seen: draw something or delete it");
            return rendered;
        });
        return file == null ? null : new(job, RenderedPicture.ReadHeader(file), key);
    }

    /// <summary>Pictures of the same page group share pages. A large picture has its own.</summary>
    static string PageGroupOf(FinishedPicture picture) => picture.IsLarge ? picture.Job.Name.Replace('#', '-') : picture.Job.Group;

    /// <summary>Makes the entry of the picture in the game's table. The places on the pages are filled in later.</summary>
    static PictureEntry NewEntry(FinishedPicture picture, Dictionary<string, PictureStretch> stretches)
    {
        var (job, rendered, _) = picture;
        var stretch = stretches.GetValueOrDefault(job.Name);
        var storedSizes = new PagePart[PictureTable.Densities.Length];
        return new(job.Name, job.Group, rendered.Width, rendered.Height, rendered.Anchor, rendered.DrawnArea, stretch, storedSizes);
    }
}
