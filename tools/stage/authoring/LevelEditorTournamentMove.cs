using System.Text;
using System.Text.Json;
using Wemble.ContentBuilder;
using Wemble.Level;
using Line = Wemble.ContentBuilder.Line;

namespace Wemble.Stage;

/// <summary><c>stage tournament-moves</c>: writes into the sources how many moves more a level has where the tournament plays it.</summary>
sealed class LevelEditorTournamentMove(Sources sources)
{
    /// <summary>Null: this level stays as it is.</summary>
    delegate int? MovesOf(int number, DifficultyLevel difficulty);

    public static int Run(Options options)
    {
        var editor = new LevelEditorTournamentMove(Sources.Of(options));
        int Cohort() => options.Int("cohort", 0);
        int Moves() => options.Int("moves", 0);
        // Each option is asked for only where it counts: elsewhere it is refused.
        int changed = options.Has("by-difficulty") ? editor.ChangeMoveBasedOnLevelMode(Cohort(), Numbers(options, "by-difficulty", ',', "0,2,4"), Cohort() == 0 ? null : RangeOf(options))
            : !options.Has("moves") ? throw new FormatException("How many? stage tournament-moves --level N | --range 10-20, with --moves N; or --by-difficulty 0,2,4")
            : options.Has("level") ? editor.ChangeMoveOfOneLevel(options.Int("level", 0), Moves())
            : editor.ChangeMoveBasedOnLevelNumber(Cohort(), RangeOf(options) ?? throw new FormatException("Which levels? Write --level N or --range 10-20"), Moves());
        if (changed == 0) return Program.Fail("There is no such level.");
        Console.WriteLine($"Edit level move Success\nLevels written: {changed}");
        return 0;
    }

    static (int Start, int End)? RangeOf(Options options) => options.Has("range") && Numbers(options, "range", '-', "10-20") is var ends ? (ends[0], ends[1]) : null;

    static int[] Numbers(Options options, string name, char between, string sample)
    {
        string[] words = options.Text(name, "").Split(between);
        return words.Length == sample.Split(between).Length && words.All(word => int.TryParse(word, out _)) ? [.. words.Select(int.Parse)]
            : throw new FormatException($"Write --{name} {sample}");
    }

    /// <summary>Always one of the game's own.</summary>
    int ChangeMoveOfOneLevel(int level, int moves) => Change(cohort: 0, (number, _) => number == level ? moves : null);

    int ChangeMoveBasedOnLevelNumber(int cohort, (int, int) range, int moves) => Change(cohort, (number, _) => Holds(range, number, cohort) ? moves : null);

    /// <param name="range">Counts in a cohort's set only.</param>
    int ChangeMoveBasedOnLevelMode(int cohort, int[] moves, (int, int)? range) => Change(cohort, (number, difficulty) =>
        cohort != 0 && range is { } ends && !Holds(ends, number, cohort) ? null
        : difficulty switch { DifficultyLevel.Medium => moves[0], DifficultyLevel.Hard => moves[1], DifficultyLevel.VeryHard => moves[2], _ => null });

    /// <summary>A cohort's range is without its end.</summary>
    static bool Holds((int Start, int End) range, int number, int cohort) => range.Start <= number && (cohort == 0 ? number <= range.End : number < range.End);

    /// <summary>Nothing is written before all is read.</summary>
    int Change(int cohort, MovesOf movesOf)
    {
        using var alone = sources.Edit();
        var files = Sources.Files(sources.LevelFolder(cohort), "*.json").Select(file => (File: file, Text: Changed(file, movesOf))).Where(level => level.Text != null).ToList();
        var table = cohort == 0 ? ChangedTable(movesOf) : null;
        table?.Save();
        foreach (var (file, text) in files) Sources.Replace(file, text!);
        return files.Count + (table?.Changes ?? 0);
    }

    LineFile ChangedTable(MovesOf movesOf)
    {
        var table = new LineFile(sources.PathOf("levels", "levels.txt"));
        foreach (var (index, line) in table.Heads.Index())
        {
            if (movesOf(index + 1, DifficultyOf(line)) is not { } moves) continue;
            if (moves is < LevelMaker.MinTournamentMoves or > LevelMaker.MaxTournamentMoves)
                throw new FormatException($"The table takes {LevelMaker.MinTournamentMoves} to {LevelMaker.MaxTournamentMoves} moves, not {moves}.");
            table.SetPair(line, "tournament", $"{moves}");
        }
        return table;
    }

    static DifficultyLevel DifficultyOf(Line line) =>
        (DifficultyLevel)LevelDraft.DifficultyOf(Enum.TryParse(line.Option("looks"), ignoreCase: true, out Looks looks) ? looks : Looks.Normal, line.Option("easy") == "yes");

    static string? Changed(string file, MovesOf movesOf)
    {
        string text = Sources.Read(file), json = text.TrimStart('\uFEFF');
        try
        {
            var level = LevelJson.Read(json);
            return movesOf(level.levelNumber, level.LevelDifficulty) is { } moves ? text[..^json.Length] + WithMoves(Encoding.UTF8.GetBytes(json), moves) : null;
        }
        catch (JsonException e) { throw new FormatException($"{file}: {e.Message}"); }
    }

    static string WithMoves(byte[] json, int moves)
    {
        var reader = new Utf8JsonReader(json);
        int end = 0;
        reader.Read();
        while (reader.Read() && reader.TokenType == JsonTokenType.PropertyName)
        {
            bool isIt = reader.ValueTextEquals("tom");
            reader.Skip();
            end = (int)reader.BytesConsumed;
            if (isIt) return Around((int)reader.TokenStartIndex, $"{moves}");
        }
        return Around(end, $",\"tom\":{moves}");

        string Around(int start, string middle) => Encoding.UTF8.GetString(json, 0, start) + middle + Encoding.UTF8.GetString(json.AsSpan(end));
    }
}
