using System.Text.Json;

namespace Wemble.Level;

/// <summary>
/// Where a level's description comes from: the server's test, the player's group, a download, or the game's own files. One that
/// can't be played is refused with its reason, and the next one serves.
/// </summary>
public sealed class LevelSource(Run run)
{
    readonly Dictionary<int, string> replaced = [];
    LevelModel? remembered;
    int lastLevel;

    /// <summary>The last level of the game's own files.</summary>
    public int LastLevel
    {
        get
        {
            while (run.Get<Assets>().Has($"data/levels/{lastLevel + 1}")) lastLevel++;
            return lastLevel;
        }
    }

    /// <summary>The level to be played; the same object each time, so that its changes last until another one is played.</summary>
    public LevelModel Current(int number)
    {
        if (FromTest(number) is { } test) return remembered = test;
        if (remembered?.levelNumber != number) remembered = Load(number);
        return remembered;
    }

    /// <summary>For those who make levels: this one is played under its number, whether or not it can be won.</summary>
    public void SetTestLevel(LevelModel level) => remembered = level;

    /// <summary>Any level, to look at.</summary>
    /// <exception cref="FileNotFoundException">Nobody can play it: see <see cref="Find"/>.</exception>
    public LevelModel Load(int number) => Find(number) ?? throw new FileNotFoundException($"There is no level {number} that can be played.");

    /// <summary>Null where there is none that can be played.</summary>
    public LevelModel? Find(int number) => FromTest(number) ?? FromGroup(number)
        ?? Playable(replaced.GetValueOrDefault(number), number, $"The downloaded level {number}") ?? Playable(File($"{number}"), number, $"The game's own level {number}");

    /// <summary>A mended level takes the place of the game's own for this run, if it can be played.</summary>
    public bool TryToReplace(int number, string? json)
    {
        if (Playable(json, number, $"The downloaded level {number}") == null) return false;
        if (replaced.GetValueOrDefault(number) != json && remembered?.levelNumber == number) remembered = null;
        replaced[number] = json!;
        return true;
    }

    LevelModel? FromTest(int number) => Playable(ABTestRepository.LevelForABTest(number).Json, number, $"The server's level {number}");

    LevelModel? FromGroup(int number) =>
        ABTestRepository.GetCohort() is { Length: > 0 } group ? Playable(File($"{group}/{number}"), number, $"Level {number} of the group {group}") : null;

    string? File(string name) => run.Get<Assets>().Load<string>($"data/levels/{name}");

    LevelModel? Playable(string? json, int number, string name)
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        try
        {
            var level = LevelJson.Read(json);
            if (level.levelNumber != number) throw new JsonException($"It bears the number {level.levelNumber}.");
            LevelModelConvertor.ConvertPlayable(level);
            return level;
        }
        catch (Exception e) when (e is JsonException or BrokenLevelException)
        {
            run.Note($"{name} is refused: {e.Message}");
            return null;
        }
    }
}
