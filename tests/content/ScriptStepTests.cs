using System.Text.Json;
using Wemble.ContentBuilder;
using Wemble.Meta;

namespace Wemble.Tests.Content;

/// <summary>A town of one house, two people and one day.</summary>
public sealed class ScriptStepTests : ContentTest
{
    const string Day = """
        day 1 "One" areas=1 stars=2
          reward 100 Coin=5
        marks
          east 3,0
          west -3,0
          south 0,3
          behind -1.5,-1.5
        task 10000 "الف" "Start" start icon=House
          put toranj east
          toranj happy "سلام" "Hello" to=cat
        task 10001 "الف" "Left" stars=1 after=10000 icon=House
          put cat south
          name cat
        task 10002 "الف" "Right" stars=1 after=10000 icon=House
          put toranj west
          wait 1
        task 10003 "الف" "End" finish icon=House
          dark time=2
            set House restored
            hide cat
        """;

    BuildContext Build(string day, string cast = "toranj code=Zozo pace=2\ncat code=Cat puppet=toranj")
    {
        var context = new BuildContext(folder, Path.Combine(folder, ".built"));
        const string Puppet = "animation Idle 1\nanimation Happy 1", House = """{"name": "House", "file": "house", "x": 0, "y": 0, "area": 1, "state": """;
        Write("story/day-01.story", day);
        Write("story/cast.txt", cast);
        Write("sounds/story.txt",
            "tune SONG once tempo=60 steps=1 bar=4\n  player p string\n  section a bars=2\n    p 1 . . .\n  form a\nsound DOOR_BELL\n  bell C5 length=1.5");
        Write("puppets/toranj.puppet", Puppet);
        Write("puppets/toranj.svg", """<svg viewBox="0 0 400 600"/>""");
        Write("pictures/house.svg", """<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 200 300" data-anchor="100 250"><rect width="200" height="300"/></svg>""");
        Write("town/footprints.txt", "house 2,2");
        Write("town/town.json",
            $$"""{"map": 1, "painted": [0, 0, 9, 9], "view": [0, 0, 9, 9], "areas": [[1, -9, -9, 9, 9]], "things": [{{House}}"ruined"}, {{House}}"restored"}]}""");
        new PlanStep().Build(context);
        new ScriptStep().Build(context);
        return context;
    }

    [Fact]
    public void TheGameReadsWhatTheScriptSays()
    {
        var context = Build(Day);
        Assert.Empty(context.Mistakes);
        var day = JsonSerializer.Deserialize<DayModel>(File.ReadAllText(Path.Combine(context.Built, "story/days/day-01.json")),
            Assets.Json)!;

        var line = day.GetStartTask()!.TaskStep[1];
        Assert.Equal((CharactersEnum.Zozo, "Happy", CharactersEnum.Cat, ""),
            (line.LeftDialogueCharacter, line.LeftDialogueAnimationName, line.RightDialogueCharacter, line.DialogRightText));
        Assert.Contains(context.Shared<StoryTerms>().All, term => term.Key == line.DialogLeftText && term.Term.English == "Hello");

        var end = day.FindTaskWithId(10003)!;
        Assert.Equal([10001, 10002], end.PreRequairdModel);
        // Both changes wait for the black, and show 0.4 s after their delay.
        Assert.Equal([("House", 2, true, .8f), ("cat", 0, false, .8f)],
            end.TaskStep[0]
                .StaticItemConfigs.Select(change => (change.MapElementConfig!, change.EndVariationElementConfig,
                change.Visible, change.Delay)));
    }

    [Fact]
    public void MusicIsQuietAsLongAsASoundIsHeard()
    {
        var context = Build(Day.Replace("wait 1", "sound DOOR_BELL hush"));
        Assert.Empty(context.Mistakes);
        var day = JsonSerializer.Deserialize<DayModel>(File.ReadAllText(Path.Combine(context.Built, "story/days/day-01.json")),
            Assets.Json)!;
        var step = day.FindTaskWithId(10002)!.TaskStep.Single(step => step.HasAudio);
        Assert.True(step.hasMuteMetaMusic);
        Assert.InRange(step.audioDuration, 1, 2);
    }

    [Theory]
    [InlineData("toranj happy", "toranj hapy", ":10: error: 'toranj' has no mood 'hapy'; did you mean 'happy'?")]
    [InlineData("wait 1", "walk toranj east", ":16: error: 'toranj' walks through 'House'")]
    [InlineData("put toranj west", "put toranj behind", ":15: error: 'toranj' is hidden behind 'House'")]
    [InlineData("behind -1.5,-1.5", "behind -1.5,-1.5\nprop Owl toranj at=behind prize size=.27",
        ":8: error: 'Owl' is hidden behind 'House'")]
    [InlineData("put toranj west", "walk toranj west", ":15: error: this scene has not put 'toranj' anywhere yet")]
    [InlineData("\"Right\" stars=1 after=10000", "\"Right\" stars=1 after=10003", ":14: error: this task is out of reach")]
    [InlineData("areas=1 stars=2", "areas=1 stars=3", ":1: error: the tasks cost 2 stars, not 3")]
    [InlineData("wait 1", "toranj \"$Cat!\" \"$Cat!\"", ":16: error: $Cat may have no name yet")]
    [InlineData("wait 1", "bubble cat \"میو\" \"Meow\"", ":16: error: 'cat' may be hidden here")]
    [InlineData("wait 1", "point cat \"سلام\" \"Hello\" key=a", ":16: error: 'cat' may be hidden here")]
    [InlineData("wait 1", "dark stays\n  point House \"سلام\" \"Hello\" key=a\n  dark", ":17: error: nobody can tap it in the dark")]
    [InlineData("behind -1.5,-1.5", "behind ۱,-1.5", ":7: error: write the mark's name")]
    [InlineData("wait 1", "wait 1e9", ":16: error: '1e9' is no number")]
    [InlineData("wait 1", "wait -1", ":16: error: -1 can't be: write 0 to 30")]
    [InlineData("Coin=5", "Coin=-5", ":2: error: -5 can't be: write 1 to 10000")]
    [InlineData("wait 1", "picture house", ":16: error: this picture never ends")]
    [InlineData("wait 1", "sound SONG hush", ":16: error: a song hushes the music by itself: leave hush out")]
    [InlineData("wait 1", "sound SONG\n    wait 3\n  sound SONG", ":18: error: the song before it goes on for 5 seconds")]
    [InlineData("to=cat", "to=cat\n    set House restored", ":10: error: a change of a thing closes the panel")]
    public void MistakeIsReportedWithItsFileAndLine(string right, string wrong, string message) =>
        Assert.StartsWith($"story{Path.DirectorySeparatorChar}day-01.story{message}",
            Assert.Single(Build(Day.Replace(right, wrong)).Mistakes));

    [Fact]
    public void PlacesAreCheckedAgainWhenOnlyThePeopleHaveChanged()
    {
        string day = Day.Replace("put toranj west", "put toranj behind");
        Assert.Empty(Build(day, "toranj code=Zozo size=2\ncat code=Cat puppet=toranj").Mistakes);
        Assert.Contains("'toranj' is hidden behind 'House'",
            Assert.Single(Build(day, "toranj code=Zozo size=.27\ncat code=Cat puppet=toranj").Mistakes));
    }

    [Fact]
    public void DayMustEndWithTheSameTownInEveryOrderOfItsTasks()
    {
        string day = Day.Replace("put cat south", "hide House").Replace("wait 1", "show House").Replace("set House restored", "wait 1");
        Assert.Contains("how this day leaves 'House' depends on the order", Assert.Single(Build(day).Mistakes));
    }
}
