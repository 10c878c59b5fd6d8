using System.Diagnostics;
using System.Globalization;

namespace Wemble.ContentBuilder;

/// <summary>Builds the files that the game reads from the content folder, unless nothing has changed since the last build.</summary>
static class Program
{
    /// <param name="args">The content folder, and "Release" if the game is built to be published.</param>
    static int Main(string[] args)
    {
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        string content = Path.GetFullPath(args[0]), built = Path.Combine(content, ".built");
        using var buildLock = BuildLock.Acquire(content);
        bool isRelease = args is [_, "Release"];
        var stamp = new Stamp(content, built, isRelease);
        if (stamp.HasNothingChanged) return 0;

        var watch = Stopwatch.StartNew();
        var context = new BuildContext(content, built, ResultCache.Folder(content))
        {
            IsRelease = isRelease,
            OnlyChecks = stamp.HasOnlyGameChanged,  // the content is built already: only check that the new game can read it
        };
        try
        {
            BuildSteps.RunAll(context);
        }
        catch (Exception e) when (BuildException.ReasonOf(e) is { } reason)
        {
            Console.Error.WriteLine($"content: error: {reason}");
            return 1;
        }
        // Each mistake begins with the name of its file in the content folder.
        foreach (string mistake in context.Mistakes) Console.Error.WriteLine(Path.Combine(content, mistake));
        if (context.Mistakes.Count > 0) return 1;

        stamp.Save();
        ResultCache.Trim(context.Cache);
        if (!context.OnlyChecks) Console.WriteLine($"Content built in {watch.Elapsed.TotalSeconds:0.0} s.");
        return 0;
    }
}
