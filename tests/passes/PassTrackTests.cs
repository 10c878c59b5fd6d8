using Wemble.Passes;
using Wemble.Tests.Meta;

namespace Wemble.Tests.Passes;

public sealed class PassTrackTests
{
    [Theory]
    [InlineData(9, 3, 25, 12, 1, 0)]
    [InlineData(9, 3, 5, 9, 8, 0)]
    [InlineData(29, 0, 20, 30, 0, 0)]
    [InlineData(30, 0, 30, 31, 0, 1)]
    [InlineData(30, 0, 95, 31, 5, 3)]
    [InlineData(9, 14, 1, 10, 1, 0)]  // the bar holds more medals than it needs, because a season with cheaper steps has come
    public void MedalsFillTheStepsOfTheSeasonAndThenTheMegaPrize(int step, int point, int collected, int stepAfter,
        int pointAfter, int stack)
    {
        using var map = new MapScene();
        var place = SeasonPassConfig.Local.GetTrack().MoveAllMedalsToBars(new(step, point, collected, 0));
        Assert.Equal(new(stepAfter, pointAfter, 0, stack), place);
    }

    [Fact]
    public void MedalsDependOnTheDifficultyAndTheAttempt()
    {
        using var map = new MapScene();
        var table = MainContainer.SeasonPassContainer.MedalsTable;
        int[] medals =
            [.. from difficulty in new[] { DifficultyUi.Normal, DifficultyUi.Difficult, DifficultyUi.Super } from tries in new[] { 1, 7 }
                           select SeasonPassTableItem.GetPointRewardFromTable(table, tries, difficulty)];
        Assert.Equal([2, 1, 3, 1, 5, 2], medals);
    }
}
