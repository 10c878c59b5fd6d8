using Wemble.Map;
using Wemble.Online;

namespace Wemble.Tests.Map;

/// <summary>
/// A small map for tests. Its elements are visible and have four variants each. The test can change the configuration tables before it
/// opens the map with the game's own jobs.
/// </summary>
sealed class SmallMap : InsideRun
{
    readonly Dictionary<Type, object?> tables = [];
    readonly Dictionary<string, ElementTemplate> templates = [];

    public MapServices Services => MapServices.Current;
    public Prefs Prefs => Run.Get<Prefs>();
    public HostMapInitializerService Initializer => Services.Initializer;

    /// <summary>Returns the task that must end before a template is loaded. The key of element A's second variant is <c>A/2</c>.</summary>
    public Func<string, Task> Loading { get; set; } = _ => Task.CompletedTask;

    public SmallMap(params string[] elements) : this(new RunSetup { Strict = true }, elements) { }

    public SmallMap(RunSetup setup, params string[] elements) : base(setup)
    {
        Game.Prepare(Run);
        ScenarioPrefs.MetaV2NormalUser = true;
        foreach (var type in typeof(MapServices).Assembly.GetTypes())
            if (type is { Namespace: "Wemble.Map", IsAbstract: false } && type.IsAssignableTo(typeof(IConfig)))
                typeof(SmallMap).GetMethod(nameof(Replace))!.MakeGenericMethod(type).Invoke(this, [Activator.CreateInstance(type)]);
        Assets.Provide(key => templates[key] = templates.GetValueOrDefault(key)
            ?? new(key, o => Build(o, key)) { LoadResources = () => Loading(key) });
        foreach (string element in elements) Add(element);
        Run.Scenes.Register("small map", root =>
        {
            Services.Stage.Open(new("elements", root), new SceneObject("camera", root) { Position = new(0, 0, -10) }.Add<Camera>());
            root.Add(new MapInitializationStarter());
        });
    }

    static AssetManagementService Assets => DependencyInjector.Instance!.GetDependency<AssetManagementService>()!;

    public T Table<T>() => (T)tables[typeof(T)]!;

    /// <param name="table">Null: the table is missing.</param>
    public void Replace<T>(T? table) where T : class
    {
        tables[typeof(T)] = table;
        Assets.Provide(_ => table);
    }

    void Add(string name)
    {
        Table<MapElementRepository>().collection.Add(name);
        Table<DatabaseRepository>().databaseConfig.Add(new(name, $"stored {name}"));
        Table<ActivationRepository>().configs.Add(new(name, [1]));
        Table<DefaultVisibilityRepository>().defaultVisibilityConfigs.Add(new(name, true));
        Table<VariationRepository>().variationToMapElementMap.Add(new(name, Variants(name)));
        Table<MovementRepository>().movementConfig.Add(new(name, .5f));
        Table<RotationRepository>().rotationConfigs.Add(new(name, 30));
        Table<AnimationRepository>().animationConfigs.Add(new(name, [new("idle"), new("walk")], "idle"));
        Table<BubbleDialogRepository>().bubbleDialogConfig.Add(new(name));
    }

    static List<VariationElementConfig> Variants(string name) =>
        [.. Enumerable.Range(1, 4).Select(i => new VariationElementConfig(i, $"{name}/{i}"))];

    /// <summary>Builds an element's object. Its animation "walk" turns it without end.</summary>
    static void Build(SceneObject o, string key)
    {
        var body = new SceneObject(key, o);
        o.Add(new HostEngineContainer(new HostEngineMovementData(o), new HostEngineBubbleDialogData(body),
            new HostEngineInputData(body.Add<TapArea>()),
            new HostEngine_Arrow_Data(new("arrow", o) { Active = false }),
            new HostEngineAnimationData(new Dictionary<string, Func<Tween>> { ["walk"] = () => body.TurnTo(90, 1).Loop(-1) })));
    }

    /// <summary>Hides these elements at first, so that the player must win each of their variants.</summary>
    public void MakePrizes(params string[] names)
    {
        foreach (string name in names)
        {
            Table<ClaimRepository>().claimConfigs.Add(new(name, Variants(name)));
            Table<DefaultVisibilityRepository>().defaultVisibilityConfigs.Add(new(name, false));
        }
    }

    public void MakePicked(string name) => Table<SelectionRepository>().mapElementToSelectionConfigsPairs
        .Add(new(name, new([.. Variants(name).Skip(1).Select(variant => new SelectionElementConfig(variant, ""))])));

    /// <summary>
    /// Opens the map's scene, and waits until the map is built or has failed. It can be called again, as after a restart.
    /// </summary>
    public SmallMap Open()
    {
        Begin();
        Assert.True(Run.PlayUntil(() => Initializer.IsInitialized || Initializer.Failure != null));
        return this;
    }

    public void Begin()
    {
        var load = Run.Scenes.Open("small map");
        Assert.True(Run.PlayUntil(() => load.IsDone));
    }

    public void Steps(int count)
    {
        for (int i = 0; i < count; i++) Run.Step(Clock.PhysicsSeconds);
    }

    public int Variant(string element) => Services.Variation.GetCurrentVariationIndex(element);
    public int[] Claims(string element) => [.. Enumerable.Range(1, 4).Where(variant => Services.Claim.IsClaimed(element, variant))];

    /// <summary>The template keys of all scene objects on the map.</summary>
    public string[] Shown => [.. Services.Stage.Root!.FindAllBelow<TapArea>().Select(area => area.Object.Name).Order()];
}
