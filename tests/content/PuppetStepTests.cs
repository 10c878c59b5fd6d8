/*
 * Builds the puppet "lantern" from a drawing and a text of bones and animations, and checks both
 * the mistakes and the movement. The constructor writes the drawing, and Build adds the text and
 * runs PuppetStep. The tests of movement then load the result in a Run, play it for some seconds
 * and ask followers where the bones are. Other tests check names used elsewhere, the splitting of
 * a picture into parts and building a second time.
 */
using System.Numerics;
using Wemble.ContentBuilder;
using Wemble.ContentBuilder.Sound;

namespace Wemble.Tests.Content;

public sealed class PuppetStepTests : ContentTest
{
    const string Head = "puppet lantern\nbones\n  lamp 50,0 holds=rope\n    tassel 50,100 loose=.3\n";

    /// <summary>
    /// Runs before each test case. "lamp.lit" is a second look of the lamp, hidden at first, and no
    /// part that needs a bone.
    /// </summary>
    public PuppetStepTests() => Write("puppets/board/lantern.svg", """
        <svg xmlns="http://www.w3.org/2000/svg" width="100" height="200" viewBox="0 0 100 200">
        <path id="rope" d="M45 0H55V42H45Z"/>
        <rect id="lamp" x="20" y="40" width="60" height="60"/>
        <path id="lamp.lit" display="none" d="M20 40H80V100H20Z" fill="#FFCC00"/>
        <path id="tassel" d="M45 100H55V140H45Z"/>
        </svg>
        """);

    void Build(string text)
    {
        Write("puppets/board/lantern.puppet", text);
        new PuppetStep().Build(Context);
    }

    [Fact]
    public void BonesMoveWithTheirParentAndLooseOnesSwingLater()
    {
        Build(Head + "animation swing 1\n  lamp turn 0:0 .5:90 1:90\n");
        Assert.Empty(Context.Mistakes);

        using var run = new Run(new() { Content = Context.Built, Strict = true });
        var lantern = new SceneObject("lantern", run.Root).Add(new Puppet("lantern"));
        var tassel = lantern.Follower("tassel");
        // The bone stands at 50,100, the middle of the drawing of 100 by 200, and that is the
        // puppet's zero point.
        Assert.Equal(new Vector3(0, 0, 0), tassel.Position);
        lantern.Play("swing");
        // The lamp has finished its turn at .5, so at .52 a stiff tassel would already be at -90
        // degrees. The angle has to be read now, before the swinging dies down in the next three
        // seconds.
        run.Play(seconds: .52);
        float late = tassel.Angle;
        run.Play(seconds: 3);

        // A quarter turn, clockwise, around the rope's upper end: a hundred pixels to the left of it.
        Assert.Equal(-100 / 128f, tassel.Position.X, 3);
        // Y points up, and 128 pixels are one unit. The lamp's pivot is 100 pixels above zero, and
        // the tassel has risen to its height.
        Assert.Equal(100 / 128f, tassel.Position.Y, 3);
        // Clockwise is negative, so a tassel that didn't lag would be within two degrees of -90.
        Assert.NotInRange(late, -92, -88);
    }

    /// <summary>
    /// The animation alone would end at 60 up. The target given before Play takes its place, and
    /// shortly after the end of the one second the lamp must be exactly there.
    /// </summary>
    [Fact]
    public void BoneThatTheGameMovesEndsAtItsTarget()
    {
        Build(Head + "animation fly 1\n  lamp up 0:0 1:60\n");
        using var run = new Run(new() { Content = Context.Built, Strict = true });
        var lantern = new SceneObject("lantern", run.Root).Add(new Puppet("lantern"));
        lantern.MoveBoneTo("lamp", new(3, -2, 0));
        lantern.Play("fly");
        var lamp = lantern.Follower("lamp");
        run.Play(seconds: 1.1);
        Assert.Equal(new Vector2(3, -2), new Vector2(lamp.Position.X, lamp.Position.Y));
    }

    [Theory]
    [InlineData("animation a 1\n  lamp turm 0:0\n", "6: error: 'turm' is neither a channel")]
    [InlineData("animation a 1\n  lamb turn 0:0\n", "6: error: there is no bone 'lamb'; did you mean 'lamp'")]
    [InlineData("animation a 1\n  lamp show off\n", "6: error: 'lamp' has no picture 'off'; it has lit, none")]
    [InlineData("animation a 1 loops\n  lamp up 0:0 1:5\n", "6: error: the loop jumps: it ends at 5 and begins at 0")]
    [InlineData("animation a 1\n  event 1.2 late\n", "6: error: write 'event TIME NAME', with a time from 0 to 1")]
    [InlineData("animation a 1 then=b\n", "5: error: there is no animation 'b' to go on with")]
    [InlineData("animation a 1.003 loops\n", "5: error: a loop of 1.003 s would jump: make it 1")]
    public void MistakeIsReportedWithItsPlaceAndASuggestion(string lines, string message)
    {
        Build(Head + lines);
        Assert.Contains(Context.Mistakes, m => m.StartsWith($"puppets/board/lantern.puppet:{message}", StringComparison.Ordinal));
    }

    [Fact]
    public void SoundsBurstsAndColoursMustExist()
    {
        // Only the first line of Head is exchanged, so the line numbers stay the same.
        Build("puppet lantern colours=rde\n" + Head[(Head.IndexOf('\n') + 1)..] + "animation a 1\n  sound .1 dong\n  burst .2 sparks\n");
        new BurstStep().Build(Context);
        new AudioStep().Build(Context);
        // The whole list is compared, so the order counts as well: by line, although BurstStep
        // runs before AudioStep.
        Assert.Equal(["1: error: there is no swatch 'rde' in colours.txt", "6: error: there is no sound 'dong'",
            "7: error: there is no burst 'sparks'"],
            Context.Mistakes.Select(m => m.Replace("puppets/board/lantern.puppet:", "")));
    }

    [Theory]
    [InlineData("lantern On Off", "lantern.puppet:7: error: 'Off' stands too early: the order is On, Off")]
    [InlineData("lantern Off Out",
        "lantern.puppet:1: error: the game plays the animation 'Out': keep one of that name; did you mean 'Off'")]
    [InlineData("lantern Off events=lit", "lantern.puppet:1: error: the game waits for the event 'lit'")]
    [InlineData("lantern Off bones=lamp,tassle",
        "lantern.puppet:1: error: the game uses the bone 'tassle': keep one of that name; did you mean 'tassel'")]
    [InlineData("lanterns Off", "names.txt:1: error: there is no puppet 'lanterns'; did you mean 'lantern'")]
    public void NamesThatTheGameUsesMustExistInTheirOrder(string known, string message)
    {
        Write("puppets/names.txt", known);
        Build(Head + "\nskin dark\nanimation Off 1\nanimation On 1\n");
        Assert.Contains(message, Assert.Single(Context.Mistakes), StringComparison.Ordinal);
    }

    /// <summary>
    /// The shapes lie before, inside, between and after nested groups, some with a name and some
    /// without. Their numbers rise in drawing order, so a shape that is lost, doubled or moved
    /// shows in the list.
    /// </summary>
    [Fact]
    public void NoShapeOfAPictureIsLost()
    {
        Write("pictures/gate.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100">
            <path d="M1 0H2"/>
            <g><path d="M3 0H4"/><g id="door"><path id="handle" d="M5 0H6"/></g><path d="M7 0H8"/></g>
            <path d="M9 0H10"/>
            </svg>
            """);
        var sheet = new PartSheet(Context);
        sheet.AddPicture("pictures/gate.svg", look: "");
        string drawing = string.Concat(sheet.Parts.Select(part => part.SvgByLook[""]));
        Assert.Equal(["M1 0H2", "M3 0H4", "M5 0H6", "M7 0H8", "M9 0H10"],
            System.Text.RegularExpressions.Regex.Matches(drawing, "M[^\"]+").Select(match => match.Value));
    }

    [Fact]
    public void APuppetIsBuiltAgainIfOnlyAPivotInItsPictureHasChanged()
    {
        Assert.NotEqual(PuppetWithPivotAt("10,10"), PuppetWithPivotAt("90,90"));

        // Both calls build into the same folder, so the second finds the result of the first. The
        // puppet's text stays the same and only the drawing differs; if the step didn't look at
        // the pivot, the old bytes would come back.
        byte[] PuppetWithPivotAt(string pivot)
        {
            Write("pictures/gate.svg",
                $"""<svg viewBox="0 0 100 100"><g id="door" data-pivot="{pivot}"><path d="M5 0H6"/></g></svg>""");
            Write("puppets/board/gate.puppet", "puppet gate\npicture gate\nanimation open 1\n  door turn 0:0 1:90\n");
            var context = new BuildContext(folder, Path.Combine(folder, ".built"));
            new PuppetStep().Build(context);
            Assert.Empty(context.Mistakes);
            return File.ReadAllBytes(Path.Combine(folder, ".built", PuppetFile.Folder, "gate"));
        }
    }

    [Fact]
    public void EveryPartNeedsABone()
    {
        Build("puppet lantern\nbones\n  lamp 50,0\n  tassel 50,100\n");
        Assert.Equal(["puppets/board/lantern.puppet:2: error: no bone holds the part 'rope': give it a line, or add it to a holds="],
            Context.Mistakes);
    }
}
