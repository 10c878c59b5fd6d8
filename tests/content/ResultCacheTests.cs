/*
 * Checks which files ResultCache.Trim deletes, and that it spares one marked by TryUse.
 */
using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public class ResultCacheTests
{
    [Fact]
    public void FullCacheDropsTheOldestFilesButNoneThatARunningBuildHasUsed()
    {
        using var folder = new TempFolder();
        string[] RemainingFiles() => [.. Directory.GetFiles(folder).Select(file => Path.GetFileName(file)).Order()];
        // Each file has 10 bytes and is as many days old as its name says.
        foreach (int days in (int[])[1, 2, 3, 4])
        {
            string file = Path.Combine(folder, $"{days}");
            File.WriteAllBytes(file, new byte[10]);
            File.SetLastWriteTimeUtc(file, File.GetLastWriteTimeUtc(file).AddDays(-days));
        }

        Assert.True(ResultCache.TryUse(Path.Combine(folder, "4")));
        // Of 40 bytes 20 must go: "4" is oldest but in use, so "3" and "2" are dropped.
        ResultCache.Trim(folder, maxBytes: 25);
        Assert.Equal(["1", "4"], RemainingFiles());
        ResultCache.Trim(folder, maxBytes: 0);
        Assert.Equal(["4"], RemainingFiles());
    }
}
