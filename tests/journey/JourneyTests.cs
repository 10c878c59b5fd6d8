using Wemble.DevTools;

namespace Wemble.Tests.Journeys;

/// <summary>The whole loop from the first screen into levels and back. <c>stage journey</c> goes further.</summary>
public sealed class JourneyTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("wemble-journey-").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public void APlayerWhoOnlyTapsGetsThroughTheLevelsAndEveryCoinIsAccountedFor() => new Journey(folder, seed: 1).PlayTo(level: 5);

    [Fact]
    public void AGameThatIsKilledAgainAndAgainLosesAndDoublesNothing()
    {
        var journey = new Journey(folder, seed: 1);
        for (int kill = 0; kill < 12; kill++) journey.PlayUntilKilled(atMost: 60);
    }
}
