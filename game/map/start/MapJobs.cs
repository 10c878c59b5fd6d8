namespace Wemble.Map;

/// <summary>The jobs that build the map.</summary>
public static class MapJobs
{
    static MapServices Map => MapServices.Current;
    static IDependencyInjector Services => DependencyInjector.Instance!;
    static List<string> Elements => Map.Config<MapElementRepository>().collection;

    /// <returns>The jobs for this kind of build, in the order in which they run.</returns>
    public static List<IMapInitializationJob> For(InitializerKind kind) =>
    [
        new MapConfigJob(), Core, Initialize<IFundamentalService>(),
        .. (IMapInitializationJob[])(kind switch
        {
            // Load the saved map.
            InitializerKind.Common => [ServicesReset, DatabaseLoad, .. EngineJobs, Repairs.RobotSeasonPass, VisibilityUpdate],

            // Load the saved map, and replay the story for the elements that an update of the game has changed.
            InitializerKind.Update => [ServicesReset, DatabaseLoad, new ScenarioUpdateJob(), DatabaseStore, .. EngineJobs],

            // Upgrade: replay the story for all elements.
            _ =>
            [
                ChoicesLoad, DefaultMapChange, ServicesReset, new ScenarioResetJob(), Conversions.OldVariations, Conversions.OldEventItems,
                DatabaseStore, .. EngineJobs,
            ],
        }),
        Repairs.SeasonPassSteps, Conversions.Decorations, new MapSceneObjectsLoadingJob(),
    ];

    static MapJob Core => new("MapCoreInitialization", () =>
    {
        // If an earlier build has failed, its objects are still there.
        var oldContainers = Map.Stage.Root?.FindAllBelow<HostEngineContainer>().ToArray() ?? [];
        foreach (var container in oldContainers) container.Object.Destroy();
        Services.GetDependency<IMapCoreService>()!.Initialize(Map.Config<MapElementRepository>());
    });

    static MapJob Initialize<T>() where T : class, IMapFeatureService =>
        new($"MapServicesInitialization of {typeof(T).Name}",
            () => Array.ForEach(Services.GetAllDependencies<T>(), service => service.Initialize()));

    /// <summary>Gives all elements their default visibility and animation, and activates those of the current map.</summary>
    static MapJob ServicesReset =>
        new("MapServicesReset", () => Array.ForEach(Services.GetAllDependencies<IResettableMapService>(), service => service.Reset()));

    static MapJob DefaultMapChange => new("DefaultMapChange", Map.Activation.InvalidCurrentActiveMapAndSetDefaultMap);
    static MapJob DatabaseStore => new("MapDatabaseStore", () => Elements.ForEach(Map.Database.SaveAllDbComponentsToDatabase));

    static MapJob DatabaseLoad =>
        new("MapDatabaseLoad", () => Elements.ForEach(Map.Database.LoadAllDbComponentsFromDatabase), Map.Database.AreAllEntitiesLoaded);

    /// <summary>
    /// Loads only the looks that the player has chosen and the prizes that they have won. Replaying the story restores everything else.
    /// </summary>
    static MapJob ChoicesLoad => new("MapUserInteractableDatabaseLoad",
        () => Elements.ForEach(element => Map.Database.LoadFromDatabase(element, [typeof(ClaimComponent), typeof(VariationComponent)])),
        Map.Database.AreAllEntitiesLoaded);

    /// <summary>The jobs that create the scene objects from the elements' state.</summary>
    static MapJob[] EngineJobs =>
    [
        new("MapEngineCoreInitialization", Map.Engine.Initialize),
        Initialize<IEngineService>(),
        new("MapEntitiesDirtySetter", MarkAllChanged),
    ];

    /// <summary>Marks the state of all elements as changed, so that their scene objects are created and show it.</summary>
    static void MarkAllChanged()
    {
        Type[] components =
        [
            typeof(ActivationComponent), typeof(VisibilityComponent), typeof(AnimationComponent),
            typeof(MovementComponent), typeof(RotationComponent),
        ];
        foreach (var entity in Map.World.All)
        {
            foreach (var component in components) Map.World.MarkChanged(component, entity);
        }
    }

    /// <summary>
    /// Shows the prizes that the player has won. Hides weak elements whose strong element doesn't have the variant that they need: for
    /// example, the ducks while their pond has no water.
    /// </summary>
    static MapJob VisibilityUpdate => new("MapEventItemsHandleVisibility", () =>
    {
        ShowWonPrizes();
        foreach (var (strongElement, weakElements) in Map.Config<StrongEntityRepository>().strongEntityConfigs)
        {
            foreach (var (weakElement, neededVariation) in weakElements)
            {
                bool hasNeededVariation = Map.Variation.GetCurrentVariationIndex(strongElement) == neededVariation;
                if (!hasNeededVariation) Map.Visibility.SetVisibleState(weakElement, false);
            }
        }
        var prizes = Map.Config<ClaimRepository>().claimConfigs;
        foreach (var prize in prizes) Map.Database.SaveAllDbComponentsToDatabase(prize.mapElementConfig);
    });

    /// <summary>Shows all elements of which the player has won a variant.</summary>
    internal static void ShowWonPrizes()
    {
        foreach (var entity in Map.World.All)
        {
            bool isClaimed = Map.World.Find<ClaimComponent>(entity) is { claimedVariationIndexes.Count: > 0 };
            if (isClaimed) Map.Visibility.SetVisibleState(entity.Name, true);
        }
    }

    /// <summary>Deletes everything that is stored about the elements. This job isn't part of building the map.</summary>
    public static IMapInitializationJob DatabaseDelete =>
        new MapJob("MapDatabaseDelete", () => Elements.ForEach(Map.Database.DeleteAllDataFromDatabase));
}
