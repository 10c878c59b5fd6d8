namespace Wemble.Tests.Stage;

public class HelpTests
{
    [Theory]
    [InlineData("level", "stage level N|FILE", "stage levels")]
    [InlineData("journey", "one player at several computers", "stage story")]  // its last line
    public void HelpOfACommandDescribesOnlyThisCommand(string command, string has, string hasNot)
    {
        string help = Wemble.Stage.Program.HelpOn(command);
        Assert.Contains(has, help);
        Assert.DoesNotContain(hasNot, help);
        Assert.Contains("--seed N", help);
    }
}
