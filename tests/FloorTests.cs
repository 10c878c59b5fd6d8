using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Wemble.Tests;

/// <summary>
/// Checks which rooms use each other, and that each section of the server's configuration is both stored and read. Rooms are the folders
/// of the game.
/// </summary>
public class FloorTests
{
    // From the lowest floor to the highest. Rooms in one text share a floor.
    static readonly string[] floors =
    [
        "foundation", "inventory", "ui", "online", "liveops", "ads_analytics", "shop", "board level", "map meta",
        "tournaments", "passes", "events", "offers", "gifts", "clan", "splash", "devtools",
    ];

    static int FloorOf(string room) =>
        Array.FindIndex(floors, floor => floor.Replace("_", "").Split(' ').Contains(room.Replace("_", "").ToLowerInvariant()));

    [Fact]
    public void RoomsUseOnlyRoomsOnTheirOwnFloorOrBelow()
    {
        var types = typeof(Game).Assembly.GetTypes().Select(type => $"{type.Namespace}.{type.Name.Split('`')[0]}").ToHashSet();
        // Code that reads MainContainer.X uses the room of X's type.
        var slots = new[] { typeof(Wemble.Foundation.MainContainer), typeof(Wemble.Meta.MetaContainer), typeof(Wemble.Level.CoreContainer) }
            .SelectMany(container => container.GetProperties())
                .ToDictionary(slot => $"{slot.DeclaringType!.Name}.{slot.Name}", slot => slot.PropertyType.Namespace!.Split('.')[^1]);
        var upwards =
            from file in Directory.GetFiles(GameFolder(), "*.cs", SearchOption.AllDirectories)
                .Select(file => Path.GetRelativePath(GameFolder(), file))
            let room = file.Split(Path.DirectorySeparatorChar)[0]
            where room is not ("bin" or "obj" or "Game.cs")
            let code = Regex.Replace(File.ReadAllText(Path.Combine(GameFolder(), file)), @"^namespace .*|//.*|""[^""{\n]*""", "", RegexOptions.Multiline)
            from name in Regex.Matches(code, @"(?<![\w.])(\w+)\.(\w+)")
            let used = name.Groups[1].Value switch
            {
                "Wemble" => name.Groups[2].Value,
                "MainContainer" or "MetaContainer" or "CoreContainer" => slots.GetValueOrDefault(name.Value, ""),
                var first => types.Contains($"Wemble.{name.Value}") ? first : "",
            }
            where FloorOf(used) > FloorOf(room)
            select $"game/{file} uses {used} ({name.Value}), which is above {room}: move the code up, move the plain value down, or give {room} a socket.";
        Assert.True(!upwards.Any(), string.Join('\n', upwards.Distinct()));
    }

    /// <summary>
    /// There are two exceptions. The settings of videos for hearts are only read: an older version of the game stored them. The section of
    /// the older piggy bank is only stored, for players who go back to such a version.
    /// </summary>
    [Fact]
    public void EachRemoteSectionIsStoredAtTheStartAndReadByItsFeature()
    {
        string[] sections = [.. typeof(ABTestRepository).GetProperties()
            .Where(section => section.PropertyType.Name.StartsWith("Remote", StringComparison.Ordinal)).Select(section => section.Name)];
        var stored = SectionsNamedIn("splash/remote/");
        var read = SectionsNamedIn("(?!splash/remote/|foundation/|devtools/|bin/|obj/)");
        Assert.Equal([nameof(ABTestRepository.HeartAdData)], sections.Except(stored));
        Assert.Equal([nameof(ABTestRepository.PiggyBankConfig)], sections.Except(read));
    }

    static IEnumerable<string> SectionsNamedIn(string folders) =>
        from file in Directory.GetFiles(GameFolder(), "*.cs", SearchOption.AllDirectories)
        where Regex.IsMatch(Path.GetRelativePath(GameFolder(), file).Replace('\\', '/'), $"^{folders}")
        from name in Regex.Matches(File.ReadAllText(file), @"(?<=ABTestRepository\.)\w+")
        select name.Value;

    static string GameFolder([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "..", "..", "game"));
}
