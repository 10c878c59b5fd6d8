using Wemble.ContentBuilder;
using Wemble.Meta;
using Wemble.Ui;

namespace Wemble.Stage;

/// <summary><c>stage story rename-animation</c>, <c>rename-expression</c> and <c>export</c>.</summary>
static class StoryEditCommand
{
    public static int Rename(Options options)
    {
        if (options.Words is not [var what, var character, var from, var to]) return Program.Fail($"Write: stage story {options.Words[0]} CHARACTER OLD NEW");
        using var run = options.NewRun();
        using var here = run.Enter();
        bool isAnimation = what == "rename-animation";
        var renames = new StoryRenames(Sources.Of(options), character);
        var lists = isAnimation ? TaskEditorParameter.Current.CharacterAnimationLists : TaskEditorParameter.Current.DialogAnimationLists;
        if (lists.Find(list => $"{list.CharactersEnum}" == renames.Code) is not { } known) return Program.Fail($"'{character}' has no list of animations.");

        int places = isAnimation ? renames.ReplaceAnimation(from, to) : renames.ReplaceExpressions(from, to);
        if (places == 0) return Program.Fail($"No line that this changes has '{from}' for {character}{Spelling.Suggest(from, renames.Met)}");
        Console.WriteLine($"Places changed: {places}");
        if (!known.CharacterAnimations.Contains(to, StringComparer.OrdinalIgnoreCase))
            Console.Error.WriteLine($"Warning: {character} has no '{to}', and the content won't build until they have. They have: {string.Join(", ", known.CharacterAnimations)}.");
        return 0;
    }

    public static int Export(Options options)
    {
        // A run of its own, without the data folder: the player's language stays as it is.
        using var run = new Run();
        using var here = run.Enter();
        Game.Prepare(run);
        options.SetLanguage(run);
        string file = Path.Combine(options.Text("data", "out"), $"Day&TasksExport_{TranslationUtil.GetLanguageForCodeUsage()}.csv");
        // Without the mark at its start, spreadsheets take Persian for another alphabet.
        Sources.Replace(file, '\uFEFF' + string.Concat(StoryExport.Lines(run.Get<MetaDataRepository>().GetDayDataList()).Select(line => line + "\n")));
        Console.WriteLine(file);
        return 0;
    }
}
