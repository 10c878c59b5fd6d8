using System.Globalization;
using Wemble.AdsAnalytics;
using Wemble.Foundation;
using Wemble.Host;
using Wemble.Inventory;
using Wemble.Level;

namespace Wemble.Tests.Journey;

/// <summary>
/// The whole loop from the map into levels and back, through the real screens. WEMBLE_LEVELS=40 and WEMBLE_KILLS=1000 go further,
/// WEMBLE_SEED=2 takes another way.
/// </summary>
public sealed class JourneyTests : IDisposable
{
    static readonly RewardType[] goods =
        [RewardType.Coin, RewardType.Star, RewardType.Rocket, RewardType.Bomb, RewardType.Pinwheel, RewardType.Trowel, RewardType.Rake, RewardType.WaterPipe];

    readonly string folder = Directory.CreateTempSubdirectory("wemble-journey-").FullName;
    DateTimeOffset now = new RunSetup().StartsAt;

    static int Setting(string name, int usual) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{usual}", CultureInfo.InvariantCulture);

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>One start of the game; it ends as a killed one would: with what the last frame saved.</summary>
    void Play(int seed, Action<Run> session)
    {
        using var run = new Run(new() { Strict = true, Seed = seed, Data = folder, StartsAt = now });
        using var here = run.Enter();
        Game.Prepare(run);
        run.Scenes.Open("Meta");
        session(run);
        now = run.Clock.Utc;
    }

    [Fact]
    public void APlayerWhoOnlyTapsGetsThroughTheLevelsAndEveryCoinIsAccountedFor() => Play(Setting("WEMBLE_SEED", 1), run =>
    {
        int goal = 1 + Setting("WEMBLE_LEVELS", 4);
        new Traveller(run).Travel(() => MainContainer.MetaInventory.LastLevel >= goal && run.Scenes.Active == "Meta");
        Assert.Equal(MainContainer.GameEconomyConfig.DefaultCoin + run.Get<ResourceJournal>().Balance(GameAnalytics.Coin), MainContainer.MetaInventory.CurrentCoin);
    });

    [Fact]
    public void AGameThatIsKilledAgainAndAgainLosesAndDoublesNothing()
    {
        string owned = "";
        for (int kill = 0; kill < Setting("WEMBLE_KILLS", 12); kill++)
        {
            Play(seed: kill, run =>
            {
                if (kill > 0) Assert.Equal(owned, Describe(goods.Select(Stock), MainContainer.MetaInventory.Heart));
                double chance = run.Show.NextDouble();
                new Traveller(run).Travel(60 * chance * chance);
                owned = Describe(goods.Select(type => Stock(type) + MainContainer.OwedRewards.Left(type)), MainContainer.MetaInventory.Heart - (GameLoopPref.CanDecreaseMove ? 1 : 0));
            });
        }
    }

    static string Describe(IEnumerable<int> amounts, int hearts) => $"{string.Join(", ", goods.Zip(amounts, (type, amount) => $"{type} {amount}"))}, Heart {hearts}";

    static int Stock(RewardType type)
    {
        var stock = MainContainer.MetaInventory;
        return type switch
        {
            RewardType.Coin => stock.CurrentCoin,
            RewardType.Star => stock.CurrentStar,
            RewardType.Rocket => stock.Rocket,
            RewardType.Bomb => stock.Bomb,
            RewardType.Pinwheel => stock.Disco,
            RewardType.Trowel => stock.Trowel,
            RewardType.Rake => stock.Rake,
            _ => stock.WaterPipe,
        };
    }
}
