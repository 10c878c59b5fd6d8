using Wemble.ContentBuilder;

namespace Wemble.Tests.Content;

public sealed class BurstStepTests : ContentTest
{
    public BurstStepTests()
    {
        Write("colours.txt", "red main=#FF0000\nblue main=#0000FF\n");
        Write("bursts/grains.svg", """
            <svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 40 20"><circle id="dot" cx="10" cy="10" r="8"/></svg>
            """);
    }

    void Build(string text)
    {
        Write("bursts/all.txt", text);
        new BurstStep().Build(Context);
    }

    [Fact]
    public void BurstExistsInEachOfItsColoursAndRemovesItself()
    {
        Build("burst pop colours=red,blue\n  dot count=5 life=.3..0.5 over=.1\n    tint main\n");
        Assert.Empty(Context.Mistakes);
        using var run = new Run(new() { Content = Context.Built, Strict = true });
        run.Root.StartBurst("pop-blue");
        run.Play(seconds: .55);
        Assert.NotNull(run.Root.Child("pop-blue"));
        run.Play(seconds: .1);
        Assert.Null(run.Root.Child("pop-blue"));
        Assert.Empty(run.Log);
    }

    [Theory]
    [InlineData("burst pop\n  dit\n", "2: error: there is no grain 'dit' in bursts/grains.svg, and no such picture; did you mean 'dot'?")]
    [InlineData("burst pop\n  dot speeed=3\n", "2: error: 'speeed' is unknown here")]
    [InlineData("burst pop\n  dot\n    tint main\n", "3: error: 'main' is neither a colour nor a shade of ''")]
    [InlineData("burst pop\n  dot\n    size 0:1 2:0\n", "3: error: the curve runs over a life, from 0 to 1")]
    public void MistakeIsReportedWithItsPlaceAndASuggestion(string text, string message)
    {
        Build(text);
        Assert.Contains(Context.Mistakes, m => m.StartsWith($"bursts/all.txt:{message}", StringComparison.Ordinal));
    }
}
