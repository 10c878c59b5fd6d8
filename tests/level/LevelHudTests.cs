/*
 * Opens the real level scene and checks what surrounds the board: the animation of Toranj, the
 * background picture and the level number. The tests play the run for set numbers of seconds
 * between steps, because the expected state depends on how much time has passed. Configuration
 * goes into the before callback of TestLevel, which is called ahead of the scene's opening.
 */
using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LevelHudTests
{
    static LevelCharacter Toranj(TestLevel level) => level.Run.Root.FindBelow<LevelCharacter>()!;

    /// <summary>The animation that Toranj plays.</summary>
    static string? Mood(TestLevel level) => Toranj(level).Object.FindBelow<Puppet>()!.CurrentAnimation()?.Name.ToLowerInvariant();

    /// <summary>The tapped tiles count for a target, which makes Toranj happy. If few moves are left, she is worried instead.</summary>
    [Theory]
    [InlineData(6, "happy", "idle")]
    [InlineData(5, "sad", "idle")]
    [InlineData(4, "sad", "idle")]
    [InlineData(3, "fear", "z_fear2")]
    public void ToranjIsWorriedWhenFewMovesAreLeft(int moves, string moodAtOnce, string moodLater)
    {
        // The moves are set only after the board has settled. The tap spends one itself, so a row
        // with 6 leaves 5.
        using var level = new TestLevel(1);
        level.Settle();
        level.Level.MoveCount = moves;
        // A small red group is wanted here; First throws if the board has none, so this depends on
        // the seed.
        level.Grid.UserClickOnCell(level.Grid.ChainManager.Chains.First(chain => chain.Size < 5
            && chain.Cells[0].CurrentItem!.MatchType == MatchType.Red).Cells[0]);
        level.Run.Play(1);
        Assert.Equal(moodAtOnce, Mood(level));
        level.Run.Play(5);
        Assert.Equal(moodLater, Mood(level));
    }

    [Fact]
    public void OnlyAForcedExpressionInterruptsAnother()
    {
        using var level = new TestLevel(1);
        level.Settle();
        Toranj(level).HappyExpression();
        Toranj(level).VictoryExpression();
        // The tap asks for the acknowledgement, as the last line shows. Neither it nor the
        // unforced victory may replace the happy animation.
        new Hand(level.Run).Tap("toranj");
        Assert.Equal("happy", Mood(level));
        Toranj(level).VictoryExpression(force: true);
        Assert.Equal("victory", Mood(level));
        // By now the victory animation has ended, so the same tap gets its expression.
        level.Run.Play(3.1);
        new Hand(level.Run).Tap("toranj");
        Assert.Equal("acknowledgement", Mood(level));
    }

    [Theory]
    [InlineData(false, "level-noon")]
    [InlineData(true, "level-evening")]
    public void RandomBackgroundIsUsedOnlyIfItIsSwitchedOn(bool isOn, string picture)
    {
        // The list holds a single address, so the random choice has one possible outcome.
        using var level = new TestLevel(1, before: () =>
            (CoreBackgroundConfig.Current.isAnEnabledFeature, CoreBackgroundConfig.Current.backgroundAddresses) =
            (isOn, ["level-evening"]));
        Assert.Equal(picture, level.Run.Root.FindBelow<LevelBackground>()!.Object.Find<Sprite>()!.Picture!.Name);
    }

    [Fact]
    public void LevelNumberAppearsElevenSecondsAfterTheLessonOfAnActivePass()
    {
        using var level = new TestLevel(9, before: () =>
        {
            Run.Current.Get<Localization>().Language = Localization.WembleEnglish;
            (MainContainer.SeasonPassContainer.IsCurrentlyActivated, MainContainer.SeasonPassContainer.IsTutorialDone) = (true, false);
        });
        // First throws if no label has this exact English text, which is why the language is set
        // above.
        float NumberAlpha() => level.Run.Root.FindAllBelow<Label>().First(label => label.Text == "Level 9").Alpha;
        level.Run.Play(3);
        MainContainer.SeasonPassContainer.IsTutorialDone = true;
        // The wait counts from the end of the lesson: the number is invisible after 10.9 seconds
        // and fully opaque after 11.6.
        level.Run.Play(10.9);
        Assert.Equal(0, NumberAlpha());
        level.Run.Play(.7);
        Assert.Equal(1, NumberAlpha());
    }
}
