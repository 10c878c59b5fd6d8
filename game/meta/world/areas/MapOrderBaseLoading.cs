using Wemble.Map;

namespace Wemble.Meta;

/// <summary>Loads the areas that the day doesn't need one after the other, with a rest between them.</summary>
sealed class MapOrderBaseLoading : Component
{
    const double IntervalAreaLoading = 2, StuckSeconds = 10;
    const float Begun = .1f, NearlyLoaded = .9f;

    readonly IDecompositionService areas = MapServices.Current.Decomposition;

    protected override void Started() => Begin(LoadAll());

    IEnumerator<Wait> LoadAll()
    {
        foreach (var area in MapAreas.All)
        {
            if (!MapAreas.MapsOf(area).Exists(ScenarioMap.IsMapAvailable) || Share(area) >= Begun) continue;
            areas.DecomposeMainEntityToItsSubEntities(area.mainEntity);
            for (double until = Clock.Time + StuckSeconds; Share(area) < NearlyLoaded && Clock.Time < until;) yield return Wait.Frame;
            yield return Wait.Seconds(IntervalAreaLoading);
            // Simulated games share their process with others, and have no frames to keep smooth.
            if (Run.Setup.RealTime) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        }
    }

    float Share(MainEntityConfig area) => areas.GetDecompositionCompletePercentage(area.mainEntity);
}
