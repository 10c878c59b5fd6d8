using System.Text;
using System.Text.Json;
using Wemble.ContentBuilder;
using Wemble.Level;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary>
/// <c>stage tournament-moves</c>: sets how many additional moves the player gets when a level is played in the tournament. It edits the
/// level sources. The levels of cohort 0 are the game's own; the other cohorts have their own sets of levels.
/// </summary>
sealed class LevelEditorTournamentMove(Sources sources)
{
    /// <returns>The additional moves of this level, or null if the level stays as it is.</returns>
    delegate int? MovesOf(int number, DifficultyLevel difficulty);

    public static int Run(Options options)
    {
        var editor = new LevelEditorTournamentMove(Sources.Of(options));
        int changedLevels = editor.ChangeLevels(options);
        if (changedLevels == 0) return Program.Fail("There is no such level.");
        Console.WriteLine($"Edit level move Success\nLevels written: {changedLevels}");
        return 0;
    }

    /// <returns>The number of changed levels.</returns>
    int ChangeLevels(Options options)
    {
        if (options.Has("by-difficulty")) return ChangeByDifficulty(options);
        if (!options.Has("moves"))
        {
            throw new FormatException(
                "How many? stage tournament-moves --level N | --range 10-20, with --moves N; or --by-difficulty 0,2,4 [--range 10-20]");
        }
        if (options.Has("level")) return ChangeMoveOfOneLevel(options.Int("level", 0), options.Int("moves", 0));

        int cohort = options.Int("cohort", 0);
        var range = RangeOf(options) ?? throw new FormatException("Which levels? Write --level N or --range 10-20");
        return ChangeMoveBasedOnLevelNumber(cohort, range, options.Int("moves", 0));
    }

    /// <summary>Changes all levels of a cohort, or only those in a range.</summary>
    /// <returns>The number of changed levels.</returns>
    int ChangeByDifficulty(Options options) => ChangeMoveBasedOnLevelMode(
        options.Int("cohort", 0), Numbers(options, "by-difficulty", ',', "0,2,4"), RangeOf(options));

    static (int Start, int End)? RangeOf(Options options)
    {
        if (!options.Has("range")) return null;
        int[] ends = Numbers(options, "range", '-', "10-20");
        return (ends[0], ends[1]);
    }

    /// <param name="sample">A correct value. The option must have as many numbers, and it is shown if the option is wrong.</param>
    static int[] Numbers(Options options, string name, char separator, string sample)
    {
        string[] words = options.Text(name, "").Split(separator);
        bool isValid = words.Length == sample.Split(separator).Length && words.All(word => int.TryParse(word, out _));
        return isValid ? [.. words.Select(int.Parse)] : throw new FormatException($"Write --{name} {sample}");
    }

    /// <summary>Changes one of the game's own levels.</summary>
    int ChangeMoveOfOneLevel(int level, int moves) => SetTournamentMoves(cohort: 0, (number, _) => number == level ? moves : null);

    int ChangeMoveBasedOnLevelNumber(int cohort, (int, int) range, int moves) =>
        SetTournamentMoves(cohort, (number, _) => IsInRange(number, range, cohort) ? moves : null);

    /// <param name="moves">Three numbers: for medium, hard and very hard levels.</param>
    /// <param name="range">Null: all levels of the cohort.</param>
    int ChangeMoveBasedOnLevelMode(int cohort, int[] moves, (int, int)? range) => SetTournamentMoves(cohort, (number, difficulty) =>
    {
        if (range != null && !IsInRange(number, range.Value, cohort)) return null;
        return difficulty switch
        {
            DifficultyLevel.Medium => moves[0],
            DifficultyLevel.Hard => moves[1],
            DifficultyLevel.VeryHard => moves[2],
            _ => null,
        };
    });

    /// <summary>For the game's own levels, a range includes its end. For the levels of a cohort, it doesn't.</summary>
    static bool IsInRange(int number, (int Start, int End) range, int cohort)
    {
        if (number < range.Start) return false;
        return cohort == 0 ? number <= range.End : number < range.End;
    }

    /// <summary>
    /// Sets how many additional moves the cohort's levels have in the tournament. Reads and checks all levels before it writes the first
    /// one, so that a mistake leaves all files as they were.
    /// </summary>
    /// <returns>The number of changed levels.</returns>
    int SetTournamentMoves(int cohort, MovesOf movesOf)
    {
        using var editLock = sources.LockForEditing();
        var changedFiles = new List<(string File, string Text)>();
        foreach (string file in Sources.Files(sources.LevelFolder(cohort), "*.json"))
        {
            string? text = ChangedText(file, movesOf);
            if (text != null) changedFiles.Add((file, text));
        }

        // Most of the game's own levels (cohort 0) are in a table. All other levels have files.
        var table = cohort == 0 ? ChangedTable(movesOf) : null;
        table?.Save();
        foreach (var (file, text) in changedFiles) Sources.Write(file, text);
        return changedFiles.Count + (table?.Changes ?? 0);
    }

    /// <summary>
    /// Sets in the table of the game's own levels how many more moves than usual the player gets in the tournament. The caller must save
    /// the table.
    /// </summary>
    LineFile ChangedTable(MovesOf movesOf)
    {
        var table = new LineFile(sources.PathOf("levels", "levels.txt"));
        foreach (var (index, line) in table.TopLevelLines.Index())
        {
            int levelNumber = index + 1;
            if (movesOf(levelNumber, DifficultyOf(line)) is not { } moves) continue;
            if (moves is < LevelMaker.MinTournamentMoves or > LevelMaker.MaxTournamentMoves)
            {
                throw new FormatException(
                    $"The table takes {LevelMaker.MinTournamentMoves} to {LevelMaker.MaxTournamentMoves} moves, not {moves}.");
            }
            table.SetPair(line, "tournament", $"{moves}");
        }
        return table;
    }

    static DifficultyLevel DifficultyOf(Line line)
    {
        if (!Enum.TryParse(line.Option("looks"), ignoreCase: true, out ShownDifficulty shown)) shown = ShownDifficulty.Normal;
        return (DifficultyLevel)LevelDraft.DifficultyOf(shown, isEasy: line.Option("easy") == "yes");
    }

    /// <returns>The new text of a level's file, or null if the level stays as it is.</returns>
    static string? ChangedText(string file, MovesOf movesOf)
    {
        string text = Sources.Read(file);
        string json = text.TrimStart('\uFEFF');
        string byteOrderMark = text[..^json.Length];  // what was trimmed, or nothing
        try
        {
            var level = LevelJson.Read(json);
            int? moves = movesOf(level.levelNumber, level.LevelDifficulty);
            return moves == null ? null : byteOrderMark + WithMoves(Encoding.UTF8.GetBytes(json), moves.Value);
        }
        catch (JsonException e) { throw new FormatException($"{file}: {e.Message}"); }
    }

    /// <summary>
    /// Sets the level's property "tom", which holds the additional moves. Everything else in the JSON stays as it is, also its line breaks.
    /// </summary>
    static string WithMoves(byte[] json, int moves)
    {
        var reader = new Utf8JsonReader(json);
        int endOfValue = 0;
        reader.Read();  // the opening brace
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            bool isMoves = reader.ValueTextEquals("tom");
            reader.Read();
            int startOfValue = (int)reader.TokenStartIndex;
            reader.Skip();  // to the end of the value, if it is a list or an object
            endOfValue = (int)reader.BytesConsumed;
            if (isMoves) return Replace(startOfValue, endOfValue, $"{moves}");
        }

        // The level has no such property yet: add it after the last one.
        return Replace(endOfValue, endOfValue, $",\"tom\":{moves}");

        string Replace(int start, int end, string newText) =>
            Encoding.UTF8.GetString(json, 0, start) + newText + Encoding.UTF8.GetString(json.AsSpan(end));
    }
}
