using System.Diagnostics;
using System.Globalization;

namespace Wemble.ContentBuilder;

static class Program
{
    /// <summary>Steps in their order: what wants pictures drawn comes before the pictures.</summary>
    static IBuildStep[] Steps() =>
    [
        new DataStep(),
        new PieceStep(),
        new SegmentStep(),
        new SeasonStep(),
        new PassWeekStep(),
        new LuckStep(),
        new FairStep(),
        new ProductStep(),
        new FontStep(),
        new PuppetStep(),
        new FilmStep(),
        new BurstStep(),
        new PlanStep(),
        new ScriptStep(),
        new TextStep(),
        new MapStep(),
        new PictureStep(),
        new Sound.AudioStep(),
        new LevelStep(),
        new PackStep(),
    ];

    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        if (args is ["terms", var texts, var target])
        {
            TermsSource.Write(texts, target);
            return 0;
        }
        string content = Path.GetFullPath(args[0]), built = Path.Combine(content, ".built");
        using var alone = BuildLock.Take(content);
        bool packsTight = args is [_, "Release"];
        var stamp = new Stamp(content, built, packsTight);
        if (stamp.IsFresh) return 0;

        var watch = Stopwatch.StartNew();
        var shop = new Workshop(content, built, ResultCache.Folder(content)) { PacksTight = packsTight };
        try
        {
            foreach (var step in Steps())
            {
                step.Build(shop);
                if (step is PieceStep && shop.Mistakes.Count > 0) break;  // no level can be read without the pieces
            }
        }
        catch (Exception e) when (Reason(e) is { } reason)
        {
            Console.Error.WriteLine($"content: error: {reason}");
            return 1;
        }
        foreach (string mistake in shop.Mistakes) Console.Error.WriteLine(Path.Combine(content, mistake));
        if (shop.Mistakes.Count > 0) return 1;
        shop.RemoveLeftovers();
        stamp.Set();
        ResultCache.Trim(shop.Cache);
        Console.WriteLine($"Content built in {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }

    /// <summary>What a person can do something about, also when it comes from several threads at once.</summary>
    static string? Reason(Exception e) =>
        e is AggregateException many ? many.Flatten().InnerExceptions.Select(Reason).FirstOrDefault(r => r != null) : (e as BuildException)?.Message;
}
