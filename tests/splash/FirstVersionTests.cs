using Wemble.DevTools;
using Wemble.Meta;

namespace Wemble.Tests.Splash;

/// <summary>The save beside this file was written by the game when it had levels and no story. It is never made anew.</summary>
public sealed class FirstVersionTests : InFolder
{
    [Fact]
    public void ItsSaveReachesTheMapWithAllItsLevelsAndStock()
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
