using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Tests.Splash;

/// <summary>
/// The first version of the game, which had levels but no story, has written the save in the folder first_version. Never replace it by a
/// newer save.
/// </summary>
public sealed class FirstVersionTests : InFolder
{
    [Fact]
    public void SaveOfTheFirstVersionKeepsItsLevelsAndStock()
    {
        foreach (string file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "splash", "first_version")))
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        using var game = new StartedGame(data: folder);
        game.UntilThePlayerMayEnter();
        game.Hand.Key(EditKey.Enter);
        game.Until("the map is seen", () => MetaContainer.MetaGameController is { IsMapSeen: true });
        var expected = new Belongings(Level: 20, Coins: 1405, Stars: 19, Hearts: 4, Rockets: 2, Bombs: 1, Pinwheels: 0, Trowels: 0,
            Rakes: 0, WaterPipes: 1, Blossoms: 0);
        Assert.Equal(expected, Belongings.Now);
    }
}
