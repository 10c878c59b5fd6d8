using System.Text.Json;

namespace Wemble.Level;

/// <summary>
/// Loads levels by their number. A level can come from four sources. The first one that has a playable level is used: the server's test of
/// levels, the files for the player's cohort, a download, and the game's own files.
/// </summary>
public sealed class LevelSource(Run run)
{
    /// <summary>Downloaded levels by their number, as JSON. They replace the game's own files.</summary>
    readonly Dictionary<int, string> downloads = [];

    LevelModel? currentLevel;
    int lastLevel;

    /// <summary>The number of the last level in the game's own files.</summary>
    public int LastLevel
    {
        get
        {
            while (run.Get<Assets>().Has($"data/levels/{lastLevel + 1}")) lastLevel++;
            return lastLevel;
        }
    }

    /// <summary>
    /// Loads a level to play it. Later calls with the same number return the same object, so changes to it last until another level is
    /// played. Only levels of the server's test are read anew each time.
    /// </summary>
    public LevelModel LoadForPlay(int number)
    {
        var levelOfTest = FromServerTest(number);
        if (levelOfTest != null) currentLevel = levelOfTest;
        else if (currentLevel?.levelNumber != number) currentLevel = Load(number);
        return currentLevel;
    }

    /// <summary>For level designers: plays this level under its number, even if it can't be won.</summary>
    public void ReplaceForPlay(LevelModel level) => currentLevel = level;

    /// <exception cref="FileNotFoundException">No source has a playable level with this number.</exception>
    public LevelModel Load(int number) =>
        Find(number) ?? throw new FileNotFoundException($"There is no level {number} that can be played.");

    /// <returns>Null if no source has a playable level with this number.</returns>
    public LevelModel? Find(int number) =>
        FromServerTest(number)
        ?? FromCohort(number)
        ?? ReadPlayable(downloads.GetValueOrDefault(number), number, $"The downloaded level {number}")
        ?? ReadPlayable(ReadFile($"{number}"), number, $"The game's own level {number}");

    /// <summary>Uses a downloaded level in place of the game's own file, until the game ends.</summary>
    /// <returns>False if the downloaded level can't be played. Nothing changes then.</returns>
    public bool TryToReplace(int number, string? json)
    {
        if (ReadPlayable(json, number, $"The downloaded level {number}") == null) return false;
        bool isChanged = downloads.GetValueOrDefault(number) != json;
        if (isChanged && currentLevel?.levelNumber == number) currentLevel = null;
        downloads[number] = json!;
        return true;
    }

    LevelModel? FromServerTest(int number) =>
        ReadPlayable(ABTestRepository.LevelForABTest(number).Json, number, $"The server's level {number}");

    LevelModel? FromCohort(int number)
    {
        string? cohort = ABTestRepository.GetCohort();
        if (string.IsNullOrEmpty(cohort)) return null;
        return ReadPlayable(ReadFile($"{cohort}/{number}"), number, $"Level {number} of the group {cohort}");
    }

    string? ReadFile(string name) => run.Get<Assets>().Load<string>($"data/levels/{name}");

    /// <param name="name">What the log calls this level if it can't be played.</param>
    /// <returns>Null if there is no text, or if the level can't be played. The log then says why.</returns>
    LevelModel? ReadPlayable(string? json, int number, string name)
    {
        if (string.IsNullOrWhiteSpace(json)) return null;
        try
        {
            var level = LevelJson.Read(json);
            if (level.levelNumber != number) throw new JsonException($"It bears the number {level.levelNumber}.");
            LevelModelConvertor.ConvertPlayable(level);  // only to check it
            return level;
        }
        catch (Exception e) when (e is JsonException or BrokenLevelException)
        {
            run.Note($"{name} is refused: {e.Message}");
            return null;
        }
    }
}
