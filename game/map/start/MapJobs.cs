namespace Wemble.Map;

/// <summary>The jobs that build the map, in their order.</summary>
public static class MapJobs
{
    static MapServices Map => MapServices.Current;
    static IDependencyInjector Services => DependencyInjector.Instance!;
    static List<string> Elements => Map.Config<MapElementRepository>().collection;

    public static List<IMapInitializationJob> Of(InitializerKind kind) =>
    [
        new MapConfigJob(), Core, Initialize<IFundamentalService>(),
        .. (IMapInitializationJob[])(kind switch
        {
            InitializerKind.Common => [ServicesReset, DatabaseLoad, .. Engine, Repairs.RobotSeasonPass, EventItemsVisibility],
            InitializerKind.Update => [ServicesReset, DatabaseLoad, new ScenarioUpdateJob(), DatabaseStore, .. Engine],
            _ =>
            [
                ChoicesLoad, DefaultMapChange, ServicesReset, new ScenarioResetJob(), Conversions.OldVariations, Conversions.OldEventItems,
                DatabaseStore, .. Engine,
            ],
        }),
        Repairs.SeasonPassSteps, Conversions.Decorations, new MapSceneObjectsLoadingJob(),
    ];

    /// <summary>Forgets all that is stored of the elements. No build of the map runs it.</summary>
    public static IMapInitializationJob DatabaseDelete => new MapJob("MapDatabaseDelete", () => Elements.ForEach(Map.Database.DeleteAllDataFromDatabase));

    static MapJob Core => new("MapCoreInitialization", () =>
    {
        // What an attempt that failed has left.
        foreach (var container in Map.Stage.Root?.FindAllBelow<HostEngineContainer>().ToArray() ?? []) container.Object.Destroy();
        Services.GetDependency<IMapCoreService>()!.Initialize(Map.Config<MapElementRepository>());
    });

    static MapJob Initialize<T>() where T : class, IMapFeatureService =>
        new($"MapServicesInitialization of {typeof(T).Name}", () => Array.ForEach(Services.GetAllDependencies<T>(), service => service.Initialize()));

    static MapJob ServicesReset => new("MapServicesReset", () => Array.ForEach(Services.GetAllDependencies<IResettableMapService>(), s => s.Reset()));
    static MapJob DefaultMapChange => new("DefaultMapChange", Map.Activation.InvalidCurrentActiveMapAndSetDefaultMap);
    static MapJob DatabaseStore => new("MapDatabaseStore", () => Elements.ForEach(Map.Database.SaveAllDbComponentsToDatabase));

    static MapJob DatabaseLoad =>
        new("MapDatabaseLoad", () => Elements.ForEach(Map.Database.LoadAllDbComponentsFromDatabase), Map.Database.AreAllEntitiesLoaded);

    /// <summary>Only what the player has chosen and won: the replay makes the rest.</summary>
    static MapJob ChoicesLoad => new("MapUserInteractableDatabaseLoad",
        () => Elements.ForEach(element => Map.Database.LoadFromDatabase(element, [typeof(ClaimComponent), typeof(VariationComponent)])),
        Map.Database.AreAllEntitiesLoaded);

    static MapJob[] Engine => [new("MapEngineCoreInitialization", Map.Engine.Initialize), Initialize<IEngineService>(), new("MapEntitiesDirtySetter", MarkAll)];

    static void MarkAll()
    {
        Type[] shown = [typeof(ActivationComponent), typeof(VisibilityComponent), typeof(AnimationComponent), typeof(MovementComponent), typeof(RotationComponent)];
        foreach (var entity in Map.World.All)
            foreach (var component in shown) Map.World.Mark(component, entity);
    }

    static MapJob EventItemsVisibility => new("MapEventItemsHandleVisibility", () =>
    {
        ShowClaimed();
        foreach (var (strong, weaks) in Map.Config<StrongEntityRepository>().strongEntityConfigs)
            foreach (var (weak, variation) in weaks)
                if (variation != Map.Variation.GetCurrentVariationIndex(strong)) Map.Visibility.SetVisibleState(weak, false);
        foreach (var row in Map.Config<ClaimRepository>().claimConfigs) Map.Database.SaveAllDbComponentsToDatabase(row.mapElementConfig);
    });

    internal static void ShowClaimed()
    {
        foreach (var entity in Map.World.All)
            if (Map.World.Find<ClaimComponent>(entity) is { claimedVariationIndexes.Count: > 0 }) Map.Visibility.SetVisibleState(entity.Name, true);
    }
}
