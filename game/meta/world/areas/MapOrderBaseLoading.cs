using Wemble.Map;

namespace Wemble.Meta;

/// <summary>
/// Loads the areas of the map that the current day doesn't need. They are loaded one after the other, with a pause in between, so that the
/// game keeps running smoothly.
/// </summary>
sealed class MapOrderBaseLoading : Component
{
    const double IntervalAreaLoading = 2, MaxSecondsPerArea = 10;
    const float AlreadyLoadingShare = .1f, NearlyLoadedShare = .9f;

    readonly IDecompositionService areas = MapServices.Current.Decomposition;

    protected override void Started() => Begin(LoadAll());

    IEnumerator<Wait> LoadAll()
    {
        foreach (var area in MapAreas.All)
        {
            bool isOnOpenMap = MapAreas.MapsOf(area).Exists(ScenarioMap.IsMapAvailable);
            if (!isOnOpenMap || LoadedShare(area) >= AlreadyLoadingShare) continue;
            MapAreas.Load(area);
            double endTime = Clock.Time + MaxSecondsPerArea;
            while (LoadedShare(area) < NearlyLoadedShare && Clock.Time < endTime) yield return Wait.Frame;
            yield return Wait.Seconds(IntervalAreaLoading);

            // Remove garbage now rather than while the player is doing something. Simulated games have no player who would notice.
            if (Run.Setup.RealTime) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        }
    }

    float LoadedShare(MainEntityConfig area) => areas.GetDecompositionCompletePercentage(area.mainEntity);
}
