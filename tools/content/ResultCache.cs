namespace Wemble.ContentBuilder;

/// <summary>
/// Where costly results are kept: in the user's own cache, so that a second clone or worktree builds in seconds.
/// What was not written for a month is thrown away.
/// </summary>
static class ResultCache
{
    static readonly TimeSpan age = TimeSpan.FromDays(30);

    public static string Folder(string content)
    {
        string user = Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create);
        string folder = user == "" ? Path.Combine(content, ".cache") : Path.Combine(user, "wemble-content-cache");
        if (Directory.Exists(folder)) DropOld(folder);
        return folder;
    }

    static void DropOld(string folder)
    {
        var oldest = TimeProvider.System.GetUtcNow().UtcDateTime - age;
        foreach (var file in new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories))
            if (file.LastWriteTimeUtc < oldest) file.Delete();
    }
}
