namespace Wemble.Host;

/// <summary>
/// Finds the folder of the built content: the one in the run's setup, one beside the program, or the one in the source tree.
/// </summary>
static class ContentFolder
{
    public static string Find(RunSetup setup)
    {
        if (setup.Content != null) return setup.Content;
        string beside = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(beside)) return beside;
        for (var above = new DirectoryInfo(AppContext.BaseDirectory); above != null; above = above.Parent)
        {
            string built = Path.Combine(above.FullName, "content", ".built");
            if (Directory.Exists(built)) return built;
        }
        throw new DirectoryNotFoundException("The content is not built: run 'dotnet build content' in the source folder.");
    }
}
