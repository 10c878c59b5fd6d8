using Wemble.Meta;

namespace Wemble.Map;

/// <summary>
/// Loads all areas that are open on the player's current day, and the area of the prizes. It ends when all their objects are in place.
/// </summary>
sealed class MapSceneObjectsLoadingJob : IMapInitializationJob
{
    const string PrizeArea = "EventArea";

    /// <summary>The time after the last load until the objects are created and placed, and the areas' placeholders are gone.</summary>
    const double PlacementSeconds = 3.5 * Clock.PhysicsSeconds;

    readonly MapServices map = MapServices.Current;
    readonly Run run = Run.Current;
    List<string> areas = [];
    double lastLoadingTime;

    public float Progress => areas.Count == 0 ? 1 : areas.Average(map.Decomposition.GetDecompositionCompletePercentage);

    bool IsLoading => Progress < 1 || map.World.All.Any(entity => map.World.Get<EngineLoadDataComponent>(entity).IsInLoadingProcess);

    public void StartJob()
    {
        areas = [.. run.Get<MetaDataRepository>().CurrentOrLastDay()?.AreaEntities ?? [], PrizeArea];
        areas.RemoveAll(area => map.Decomposition.GetDecompositionCompletePercentage(area) < 0);  // the map has no such area
        MemoryUtil.GetMemoryAllocatedPercentage();  // writes the used memory to the log
        areas.ForEach(map.Decomposition.DecomposeMainEntityToItsSubEntities);  // begins to load the areas
        lastLoadingTime = run.Clock.Time;
    }

    public bool IsJobExecutionDone()
    {
        if (IsLoading) lastLoadingTime = run.Clock.Time;

        // When everything is loaded, the map still needs a moment to create the objects and put them in their places.
        bool areObjectsInPlace = run.Clock.Time - lastLoadingTime >= PlacementSeconds;
        if (!areObjectsInPlace) return false;

        // Remove garbage now rather than while the player is doing something. Simulated games have no player who would notice.
        if (run.Setup.RealTime) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        return true;
    }
}
