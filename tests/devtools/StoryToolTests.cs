using Wemble.DevTools;
using Wemble.Meta;
using Wemble.Stage;
using Wemble.Ui;

namespace Wemble.Tests.DevTools;

public sealed class StoryToolTests : InFolder
{
    const string Script = """
        task 1 "a" "b" halves
          half
            act toranj happy then=happy  # toranj happy
            toranj happy "happy" "happy" to=cat hears=happy
            cat happy "a" "b" hears=happy
          half
            act toranj happy
            toranj happy "a" "b"
        """;

    readonly Run run = new();

    public StoryToolTests()
    {
        foreach (string file in Directory.GetFiles(Sources.Of(new([])).PathOf("story")))
            Sources.Write(Path.Combine(folder, "story", Path.GetFileName(file)), Sources.Read(file));
    }

    public override void Dispose()
    {
        run.Dispose();
        base.Dispose();
    }

    string All => string.Concat(Sources.Files(Path.Combine(folder, "story"), "*.story").Select(Sources.Read));

    [Fact]
    public void AMoodIsRenamedInBothHalvesAndAnAnimationInTheFirst()
    {
        Array.ForEach(Sources.Files(Path.Combine(folder, "story"), "*.story"), File.Delete);
        File.WriteAllText(Path.Combine(folder, "story", "day.story"), Script);
        var renames = new StoryRenames(new(folder), "Zozo");
        Assert.Equal((2, 3), (renames.ReplaceAnimation("happy", "ACT"), renames.ReplaceExpressions("happy", "MOOD")));
        Assert.Equal("""
            task 1 "a" "b" halves
              half
                act toranj ACT then=ACT  # toranj happy
                toranj MOOD "happy" "happy" to=cat hears=happy
                cat happy "a" "b" hears=MOOD
              half
                act toranj happy
                toranj MOOD "a" "b"
            """, All);
    }

    [Theory]
    [InlineData("toranj", CharactersEnum.Zozo)]
    [InlineData("mr-notatall", CharactersEnum.Bahman)]
    public void RenamingAMoodFindsAllItsUsesAndCanBeUndone(string name, CharactersEnum code)
    {
        using var here = run.Enter();
        Game.Prepare(run);
        var tasks = run.Get<MetaDataRepository>().GetDayDataList().SelectMany(day => day.Tasks)
            .Concat(run.Get<Assets>().LoadAll<TaskModel>("story/scenes"));
        int faces = tasks.SelectMany(task => task.AllSteps).SelectMany(step => new[]
        {
            (step.LeftDialogueCharacter, step.LeftDialogueAnimationName), (step.DialogLeftExtera, step.DialogLeftExteraAnimationName),
            (step.RightDialogueCharacter, step.RightDialogueAnimationName), (step.DialogRightExtera, step.DialogRightExteraAnimationName),
        }).Count(face => face.Item1 == code && face.Item2.Equals("surprised", StringComparison.OrdinalIgnoreCase));

        string before = All;
        var renames = new StoryRenames(new(folder), name);
        Assert.Equal((faces, faces), (renames.ReplaceExpressions("surprised", "unused"),
            renames.ReplaceExpressions("unused", "surprised")));
        Assert.Equal((true, before), (faces > 0, All));
    }

    [Fact]
    public void PreviewContinuesWithTheNextDay()
    {
        using var map = new Meta.MapScene(() => StoryRehearsal.StartAt(10006));
        var previewer = TaskPreviewer.Current!;
        var model = TaskPreviewer.GetTaskPreviewModel();
        model.startTaskNumber = 7;
        model.endDayNumber = 2;
        model.speedOfTasks = 10;
        model.timeIntervalBetweenSteps = 1;
        List<int> played = [];
        previewer.Played += task => played.Add(task.Id);
        previewer.PreviewTasks();
        map.Until("the preview has ended", () => !previewer.IsRunning);
        Assert.Equal([10006, 10010], played);
    }

    [Fact]
    public void TheExportKeepsFourFieldsALineAndLeavesOutSecondHalves()
    {
        using var here = run.Enter();
        Game.Prepare(run);
        run.Get<Localization>().Language = Localization.WembleEnglish;
        var day = run.Get<MetaDataRepository>().FindDayModel(1)!;
        List<string> lines = [.. StoryExport.Lines([day])];
        Assert.Equal([" Day 1 , _ , _ ", " Task Day Starter Task , _ , _ ", " Task 1 , _ , _ "],
            lines.Where(line => line.EndsWith(" , _ , _ ")).Take(3));
        Assert.All(lines.Where(line => !line.EndsWith(" , _ , _ ")), line => Assert.Equal(4, line.Split(',').Length));
        Assert.Contains(lines, line => line.Contains('^'));
        Assert.Contains(lines, line => line.StartsWith(" Bahman, Dialogue , "));

        foreach (var task in day.Tasks) task.TaskStep2.Clear();
        Assert.Equal(lines, StoryExport.Lines([day]));
    }
}
