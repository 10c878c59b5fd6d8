/*
 * Stores server data through ABTestRepository and then reads the level back, either from
 * GameLevelController or from the scene that was built with it. Values that shape the scene are
 * stored in the before callback, ahead of its opening. Level 7 is used throughout, so that
 * FourByOne can stand in for the game's own level of that number.
 */
using Wemble.Level;

namespace Wemble.Tests.Level;

/// <summary>What the server can change in a level, and when its changes are ignored.</summary>
public class ServerLevelTests
{
    /// <summary>
    /// Its single row tells it apart from the game's level 7, and its 25 moves are what is left
    /// without any override. Another test cuts exact pieces out of this text, so changes to its
    /// spacing or key order must be made there too.
    /// </summary>
    const string FourByOne = """
        {"ln":7,"gcc":4,"grc":1,"mv":25,"tm":{"ti":[{"t":15,"c":5}]},"sm":{"sm":[{"t":0,"p":100}]},
        "gr":[{"c":[{"hc":true,"c":1,"is":true},{"hc":true,"c":1},{"hc":true,"c":1},{"hc":true,"c":1}]}]}
        """;

    static void PlayAs(LevelType type) => CoreContainer.GameLevelController.LevelTypeData = type;

    /// <summary>
    /// A count of -1 is ignored, so the 30 of the AB test stays. In the tournament the server's 18
    /// is ignored too, but the AB test still applies.
    /// </summary>
    [Theory]
    [InlineData(false, null, LevelType.Standard, 25)]
    [InlineData(true, null, LevelType.Standard, 30)]
    [InlineData(true, 18, LevelType.Standard, 18)]
    [InlineData(true, -1, LevelType.Standard, 30)]
    [InlineData(true, 18, LevelType.EndLevelTournament, 30)]
    public void ServersMovesForALevelReplaceThoseOfAnAbTestExceptInTournaments(bool hasAbTest, int? movesFromServer, LevelType type,
        int moves)
    {
        using var level = new TestLevel(7, FourByOne, before: () =>
        {
            PlayAs(type);
            // Level 7 is listed twice, and the first entry, 30, is the one that counts.
            ABTestRepository.AbTestableConfig("level-move-config-key").Save($$$"""
                {"abTestLevelMoveModel":{"isActive":{{{(hasAbTest ? "true" : "false")}}},"levelMovePair":[{"levelNumber":7,"levelMove":30},{"levelNumber":7,"levelMove":40}]}}
                """);
            if (movesFromServer != null) ABTestRepository.LevelMove.Entry.Save($$"""[{"l":7,"m":{{movesFromServer}}}]""");
        });
        Assert.Equal(moves, level.Level.CurrentLevelData.GetLevelMove(level.Level));
    }

    [Fact]
    public void LevelFromTheServerReplacesOneThatIsAlreadyLoaded()
    {
        using var level = new TestLevel(7);
        var levels = CoreContainer.GameLevelController;
        // Two calls give the same object, so the level is kept after loading. Saving a new one
        // must therefore replace the kept one as well.
        Assert.Same(levels.GetCurrentLevelModel(), levels.GetCurrentLevelModel());
        ABTestRepository.SaveLevelForABTest(7, FourByOne);
        Assert.Equal((1, 1), (levels.GetCurrentLevelModel().GridRowCount, levels.LoadLevelModel(7).GridRowCount));
    }

    /// <summary>Such levels are refused, because players would lose a heart with each attempt.</summary>
    [Theory]
    [InlineData("\"mv\":25,")]
    [InlineData("{\"t\":15,\"c\":5}")]
    [InlineData(",\"is\":true")]
    public void LevelFromTheServerThatNobodyCanWinIsIgnored(string missing)
    {
        using var level = new TestLevel(7);
        // Each row removes one piece: the moves, the only target, or a flag of the first cell. A
        // row count other than 1 then shows that the game's own level was loaded.
        ABTestRepository.SaveLevelForABTest(7, FourByOne.Replace(missing, ""));
        Assert.NotEqual(1, CoreContainer.GameLevelController.LoadLevelModel(7).GridRowCount);
    }

    [Theory]
    [InlineData(LevelType.Standard, MatchType.Purple)]
    [InlineData(LevelType.EndLevelTournament, MatchType.Yellow)]
    public void FirstTilesFromTheServerAreAlsoTheRefillsIfTheLevelHasNone(LevelType type, MatchType colour)
    {
        using var level = new TestLevel(7, FourByOne, before: () =>
        {
            PlayAs(type);
            // The entry has only a list for the first tiles. In a tournament it has no effect, and
            // the spawn list of FourByOne gives yellow instead.
            ABTestRepository.LevelDifficulty.Entry.Save("""[{"l":7,"d":{"hism":true,"ism":[{"t":4,"p":100}]}}]""");
        });
        level.Settle();
        Assert.All(level.Grid.Cells, cell => Assert.Equal(colour, cell.CurrentItem!.MatchType));
        // Asks for a refill directly, as the cells checked above hold only the first tiles.
        Assert.Equal(colour, level.Grid.LevelBuilder.GenerateItemRuntime(0, 0).MatchType);
    }
}
