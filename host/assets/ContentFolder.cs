namespace Wemble.Host;

/// <summary>
/// Finds the folder of the built content: the one in the run's setup, one beside the program, or the one in the source tree.
/// </summary>
static class ContentFolder
{
    public static string Find(RunSetup setup)
    {
        if (setup.Content != null) return setup.Content;

        // An installed game has its content beside the program.
        string besideProgram = Path.Combine(AppContext.BaseDirectory, "content");
        if (Directory.Exists(besideProgram)) return besideProgram;

        // A developer's program lies somewhere below the source folder, which contains the built content.
        for (var folder = new DirectoryInfo(AppContext.BaseDirectory); folder != null; folder = folder.Parent)
        {
            string builtContent = Path.Combine(folder.FullName, "content", ".built");
            if (Directory.Exists(builtContent)) return builtContent;
        }
        throw new DirectoryNotFoundException("The content is not built: run 'dotnet build content' in the source folder.");
    }
}
