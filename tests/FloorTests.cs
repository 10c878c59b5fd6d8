using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Wemble.Tests;

/// <summary>A room of the game uses only those on its own floor and below.</summary>
public class FloorTests
{
    static readonly string[] floors =
    [
        "foundation", "inventory", "ui", "online", "liveops", "ads_analytics", "shop", "board level", "map meta",
        "tournaments", "passes", "events", "offers", "gifts", "clan", "splash", "devtools",
    ];

    static int FloorOf(string room) => Array.FindIndex(floors, floor => floor.Replace("_", "").Split(' ').Contains(room.Replace("_", "").ToLowerInvariant()));

    [Fact]
    public void EveryArrowPointsDown()
    {
        var types = typeof(Game).Assembly.GetTypes().Select(type => $"{type.Namespace}.{type.Name.Split('`')[0]}").ToHashSet();
        var slots = typeof(Wemble.Foundation.MainContainer).GetProperties().ToDictionary(slot => slot.Name, slot => slot.PropertyType.Namespace!.Split('.')[^1]);
        var upwards =
            from file in Directory.GetFiles(GameFolder(), "*.cs", SearchOption.AllDirectories).Select(file => Path.GetRelativePath(GameFolder(), file))
            let room = file.Split(Path.DirectorySeparatorChar)[0]
            where room is not ("bin" or "obj" or "Game.cs")
            let code = Regex.Replace(File.ReadAllText(Path.Combine(GameFolder(), file)), @"^namespace .*|//.*|""[^""{\n]*""", "", RegexOptions.Multiline)
            from name in Regex.Matches(code, @"(?<![\w.])(\w+)\.(\w+)")
            let used = name.Groups[1].Value switch
            {
                "Wemble" => name.Groups[2].Value,
                "MainContainer" => slots.GetValueOrDefault(name.Groups[2].Value, ""),
                var first => types.Contains($"Wemble.{name.Value}") ? first : "",
            }
            where FloorOf(used) > FloorOf(room)
            select $"game/{file} uses {used} ({name.Value}), which is above {room}: move the code up, move the plain value down, or give {room} a socket.";
        Assert.True(!upwards.Any(), string.Join('\n', upwards.Distinct()));
    }

    static string GameFolder([CallerFilePath] string here = "") => Path.GetFullPath(Path.Combine(here, "..", "..", "game"));
}
