using System.Diagnostics;
using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;

namespace Wemble.Tests.Journey;

/// <summary>The whole loop from the map into levels and back, through the real screens. WEMBLE_LEVELS=40 and WEMBLE_KILLS=1000 go further.</summary>
public sealed class JourneyTests : IDisposable
{
    static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}", CultureInfo.InvariantCulture);

    readonly string folder = Directory.CreateTempSubdirectory("wemble-journey-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>One start of the game; it ends as a killed one would.</summary>
    void Play(int seed, Action<Run, Traveller> session)
    {
        using var run = new Run(new() { Strict = true, Seed = seed, Data = folder });
        using var here = run.Enter();
        Game.Prepare(run);
        run.Scenes.Open("Meta");
        session(run, new(run));
    }

    [Fact]
    public void APlayerWhoOnlyTapsGetsThroughTheLevelsAndEveryCoinIsAccountedFor() => Play(seed: 1, (run, traveller) =>
    {
        int goal = 1 + Setting("WEMBLE_LEVELS", 4);
        traveller.Travel(() => MainContainer.MetaInventory.LastLevel >= goal && run.Scenes.Active == "Meta");
        Assert.Equal(MainContainer.GameEconomyConfig.DefaultCoin + run.Get<ResourceJournal>().Balance(GameAnalytics.Coin), MainContainer.MetaInventory.CurrentCoin);
    });
}
