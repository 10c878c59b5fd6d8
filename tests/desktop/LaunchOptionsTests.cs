using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public sealed class LaunchOptionsTests : InFolder
{
    /// <summary>
    /// In a new account of the operating system, the folder for programs' data doesn't exist yet. With an empty path in its place, each
    /// folder that the game is started from would get its own saved data.
    /// </summary>
    [Fact]
    public void SavedDataHasAFixedFolderInANewAccount()
    {
        const string name = "XDG_DATA_HOME";
        string? before = Environment.GetEnvironmentVariable(name);
        Environment.SetEnvironmentVariable(name, Path.Combine(folder, "share"));
        try { Assert.True(Path.IsPathRooted(LaunchOptions.Read([]).PlayersFolder)); }
        finally { Environment.SetEnvironmentVariable(name, before); }
    }
}
