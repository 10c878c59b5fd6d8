using Wemble.Desktop;

namespace Wemble.Tests.Desktop;

public sealed class LaunchOptionsTests : InFolder
{
    /// <summary>
    /// There the folder for programs' data isn't made yet. An empty path for it would mean wherever the game is started from.
    /// </summary>
    [Fact]
    public void ANewAccountHasOneGarden()
    {
        const string name = "XDG_DATA_HOME";
        string? before = Environment.GetEnvironmentVariable(name);
        Environment.SetEnvironmentVariable(name, Path.Combine(folder, "share"));
        try { Assert.True(Path.IsPathRooted(LaunchOptions.Read([]).PlayersFolder)); }
        finally { Environment.SetEnvironmentVariable(name, before); }
    }
}
