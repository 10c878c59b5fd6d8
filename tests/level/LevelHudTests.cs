using Wemble.Level;
using Wemble.Ui;

namespace Wemble.Tests.Level;

public class LevelHudTests
{
    static LevelCharacter Girl(TestLevel level) => level.Run.Root.FindBelow<LevelCharacter>()!;
    static string? Mood(TestLevel level) => Girl(level).Object.FindBelow<Puppet>()!.CurrentOn()?.Name.ToLowerInvariant();

    /// <summary>The tapped tiles count for a target, which makes Toranj happy. If few moves are left, she is worried instead.</summary>
    [Theory]
    [InlineData(6, "happy", "idle")]
    [InlineData(5, "sad", "idle")]
    [InlineData(4, "sad", "idle")]
    [InlineData(3, "fear", "z_fear2")]
    public void SheFeelsTheMovesRunOut(int moves, string atOnce, string later)
    {
        using var level = new TestLevel(1);
        level.Settle();
        level.Level.MoveCount = moves;
        level.Grid.UserClickOnCell(level.Grid.ChainManager.Chains.First(chain => chain.Size < 5
            && chain.Cells[0].CurrentItem!.MatchType == MatchType.Red).Cells[0]);
        level.Run.Play(1);
        Assert.Equal(atOnce, Mood(level));
        level.Run.Play(5);
        Assert.Equal(later, Mood(level));
    }

    [Fact]
    public void OnlyAStrongFeelingBreaksIntoAnother()
    {
        using var level = new TestLevel(1);
        level.Settle();
        Girl(level).HappyExpression();
        Girl(level).VictoryExpression();
        new Hand(level.Run).Tap("toranj");
        Assert.Equal("happy", Mood(level));
        Girl(level).VictoryExpression(force: true);
        Assert.Equal("victory", Mood(level));
        level.Run.Play(3.1);
        new Hand(level.Run).Tap("toranj");
        Assert.Equal("acknowledgement", Mood(level));
    }

    [Theory]
    [InlineData(false, "level-noon")]
    [InlineData(true, "level-evening")]
    public void TheGardenIsDrawnByChanceOnlyWhenThatIsSwitchedOn(bool isOn, string picture)
    {
        using var level = new TestLevel(1, before: () =>
            (CoreBackgroundConfig.Current.isAnEnabledFeature, CoreBackgroundConfig.Current.backgroundAddresses) =
            (isOn, ["level-evening"]));
        Assert.Equal(picture, level.Run.Root.FindBelow<LevelBackground>()!.Object.Find<Sprite>()!.Picture!.Name);
    }

    [Fact]
    public void WhileAPassRunsTheLevelsNumberComesElevenSecondsAfterItsLesson()
    {
        using var level = new TestLevel(9, before: () =>
        {
            Run.Current.Get<Localization>().Language = Localization.WembleEnglish;
            (MainContainer.SeasonPassContainer.IsCurrentlyActivated, MainContainer.SeasonPassContainer.IsTutorialDone) = (true, false);
        });
        float Seen() => level.Run.Root.FindAllBelow<Label>().First(label => label.Text == "Level 9").Alpha;
        level.Run.Play(3);
        MainContainer.SeasonPassContainer.IsTutorialDone = true;
        level.Run.Play(10.9);
        Assert.Equal(0, Seen());
        level.Run.Play(.7);
        Assert.Equal(1, Seen());
    }
}
