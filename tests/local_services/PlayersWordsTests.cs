using Wemble.LocalServices;

namespace Wemble.Tests.LocalServices;

public sealed class PlayersWordsTests
{
    [Theory]
    [InlineData("\uE000Residents/Name/Toranj", "Residents/Name/Toranj")]
    [InlineData("\u202EMal\u0007lory\u2066", "Mallory")]
    [InlineData(" a\nb\u2028c\t", "a b c")]
    [InlineData("می\u200Cروم \U0001F469\u200D\U0001F33E", "می\u200Cروم \U0001F469\u200D\U0001F33E")]
    public void ControlCharactersAreRemovedFromPlayersTexts(string written, string read) => Assert.Equal(read, PlayersWords.Clean(written));
}
