using Wemble.Meta;

namespace Wemble.Map;

/// <summary>Loads the day's areas and the prizes, and waits until everything stands in its place.</summary>
sealed class MapSceneObjectsLoadingJob : IMapInitializationJob
{
    const string EventArea = "EventArea";

    /// <summary>From the last load until its object is made and placed, and the stand-in has gone.</summary>
    const double SettleSeconds = 3.5 * Clock.PhysicsSeconds;

    readonly MapServices map = MapServices.Current;
    readonly Run run = Run.Current;
    List<string> areas = [];
    double busyAt;

    /// <summary>What is no area counts as loaded.</summary>
    public float Progress => areas.Count == 0 ? 1 : areas.Average(map.Decomposition.GetDecompositionCompletePercentage);

    bool IsLoading => Progress < 1 || map.World.All.Any(entity => map.World.Get<EngineLoadDataComponent>(entity).IsInLoadingProcess);

    public void StartJob()
    {
        areas = [.. run.Get<MetaDataRepository>().CurrentOrLastDay()?.AreaEntities ?? [], EventArea];
        areas.RemoveAll(area => map.Decomposition.GetDecompositionCompletePercentage(area) < 0);
        MemoryUtil.GetMemoryAllocatedPercentage();
        areas.ForEach(map.Decomposition.DecomposeMainEntityToItsSubEntities);
        busyAt = run.Clock.Time;
    }

    public bool IsJobExecutionDone()
    {
        if (IsLoading) busyAt = run.Clock.Time;
        if (run.Clock.Time - busyAt < SettleSeconds) return false;
        if (run.Setup.RealTime) GC.Collect(GC.MaxGeneration, GCCollectionMode.Forced, blocking: false);
        return true;
    }
}
