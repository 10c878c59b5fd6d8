using Wemble.ContentBuilder;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary>
/// <c>stage story rename-animation</c> and <c>rename-expression</c> rename an animation or an expression of a character in all story
/// sources. <c>stage story export</c> writes all dialogues into a table.
/// </summary>
static class StoryEditCommand
{
    public static int Rename(Options options)
    {
        if (options.Words is not [var command, var character, var oldName, var newName])
            return Program.Fail($"Write: stage story {options.Words[0]} CHARACTER OLD NEW");
        using var run = options.NewRun();
        using var here = run.Enter();
        var renames = new StoryRenames(Sources.Of(options), character);
        bool isAnimation = command == "rename-animation";  // otherwise an expression is renamed

        // The game has a list of animations for each character, and one of expressions, which it calls "dialog animations".
        var lists = isAnimation ? TaskEditorParameter.Current.CharacterAnimationLists : TaskEditorParameter.Current.DialogAnimationLists;
        var listOfCharacter = lists.Find(list => $"{list.CharactersEnum}" == renames.CharacterCode);
        if (listOfCharacter == null) return Program.Fail($"'{character}' has no list of animations.");

        int places = isAnimation ? renames.ReplaceAnimation(oldName, newName) : renames.ReplaceExpressions(oldName, newName);
        if (places == 0)
        {
            string similarName = Spelling.Suggest(oldName, renames.NamesToSuggest);
            return Program.Fail($"None of {character}'s lines uses '{oldName}'{similarName}");
        }
        Console.WriteLine($"Places changed: {places}");
        var knownNames = listOfCharacter.CharacterAnimations;
        if (!knownNames.Contains(newName, StringComparer.OrdinalIgnoreCase))
        {
            Console.Error.WriteLine($"Warning: {character} has no '{newName}', and the content won't build until they have. "
                + $"They have: {string.Join(", ", knownNames)}.");
        }
        return 0;
    }

    public static int Export(Options options)
    {
        using var run = new Run();  // has no folder, so it opens no save
        using var here = run.Enter();
        Game.Prepare(run);
        options.SetLanguage(run);
        string file = Path.Combine(options.Text("data", "out"), $"Day&TasksExport_{TranslationUtil.GetLanguageForCodeUsage()}.csv");
        var lines = StoryExport.Lines(run.Get<MetaDataRepository>().GetDayDataList());

        // Spreadsheet programs need the byte order mark to read Persian text correctly.
        Sources.Write(file, '\uFEFF' + string.Concat(lines.Select(line => line + "\n")));
        Console.WriteLine(file);
        return 0;
    }
}
