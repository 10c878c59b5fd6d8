namespace Wemble.Tests.Foundation;

public class EntityTests : InsideRun
{
    sealed record Key(string Name) : IEntityKey
    {
        public string GetName() => Name;
    }

    sealed class Place : IComponent
    {
        public int Lock { get; set; }
    }

    sealed class Look : IComponent
    {
        public int Lock { get; set; }
    }

    sealed class Watcher : ISystem
    {
        IDirtyManagementService changedComponents = null!;

        public List<string> Heard { get; } = [];
        public Action<Entity, IDirtyManagementService> Then { get; set; } = (_, _) => { };

        public void StartSystem(IEntityManagementService entities, IComponentManagementService components,
            IDirtyManagementService changedComponents) => this.changedComponents = changedComponents;
        public void StopSystem() { }
        public Type[] GetInterestedComponentsType() => [typeof(Place)];

        public void Update(Entity entity)
        {
            Heard.Add($"{entity.Key!.GetName()}:{entity.Archetype}");
            Then(entity, changedComponents);
        }
    }

    sealed class Feature : ISystemInitializer
    {
        public IReadOnlyList<SystemKind> Systems => [SystemKind.Of<Watcher>()];
    }

    readonly IEntityManagementService entities;
    readonly IComponentManagementService components;
    readonly IDirtyManagementService changedComponents;
    readonly ISystemRegistrationService systems;

    public EntityTests() : base(new())
    {
        Game.Prepare(Run);
        entities = Get<IEntityManagementService>();
        components = Get<IComponentManagementService>();
        changedComponents = Get<IDirtyManagementService>();
        systems = Get<ISystemRegistrationService>();
    }

    static T Get<T>() where T : class => DependencyInjector.Instance!.GetDependency<T>()!;

    Watcher Watch()
    {
        systems.AddSystemInitializer(new Feature());
        return (Watcher)systems.GetAllSystems().Single();
    }

    void Create(params string[] names)
    {
        foreach (string name in names)
        {
            entities.CreateEntity(new Key(name));
            components.AddComponent<Place>(entities.GetEntity(name).Index);
        }
    }

    void Step() => Run.Step(Clock.PhysicsSeconds);

    [Fact]
    public void PoolGrowsAndFreeSlotsAreUsedFirst()
    {
        Create("first");
        for (int i = 1; i <= 2048; i++) entities.CreateEntity(new Key($"{i}"));
        Assert.Equal(2048, entities.GetEntity("2048").Index);
        Assert.Contains("Entities pool size increased to 4096", Run.Log);
        Assert.Same(components.AddComponent<Look>(2048), components.GetComponent<Look>(2048));

        components.AddComponent<Place>(5);
        entities.RemoveEntity(5);
        entities.CreateEntity(new Key("again"));
        Assert.Equal(new(5, new Key("again"), "00"), entities.GetEntity("again"));
        Assert.Null(components.GetComponent<Place>(5));
    }

    [Fact]
    public void ChangesUpdateASystemOnceInOrderAndLaterOnesInTheNextStep()
    {
        var watcher = Watch();
        Create("A", "B");
        watcher.Then = (entity, marks) =>
        {
            if (watcher.Heard.Count == 1) marks.SetDirty<Place>(entity.Index);
        };
        changedComponents.SetDirty<Place>(1);
        changedComponents.SetDirty<Place>(0);
        changedComponents.SetDirty<Place>(1);
        Step();
        Assert.Equal(["B:1", "A:1"], watcher.Heard);
        Step();
        Step();
        Assert.Equal(["B:1", "A:1", "B:1"], watcher.Heard);

        components.RemoveComponent<Place>(0);
        changedComponents.SetDirty<Place>(0);
        Step();
        Assert.Equal("A:0", watcher.Heard[3]);
    }

    [Fact]
    public void RemovedOrFailingSystemsDoNotStopTheOthers()
    {
        var watcher = Watch();
        Create("A", "B", "C");
        watcher.Then = (entity, _) =>
        {
            if (entity.Index == 1) throw new InvalidOperationException("B is broken");
        };
        for (int i = 0; i < 3; i++) changedComponents.SetDirty<Place>(i);
        entities.RemoveEntity(0);
        Step();
        Assert.Equal(["B:1", "C:1"], watcher.Heard);
        Assert.Contains(Run.Log, line => line.Contains("B is broken", StringComparison.Ordinal));
    }

    [Fact]
    public void ChangesDuringAPauseAreHandledAfterIt()
    {
        var watcher = Watch();
        Create("A");
        Get<ISystemsUpdateManagementService>().PauseUpdatingSystems();
        changedComponents.SetDirty<Place>(0);
        Step();
        Assert.Empty(watcher.Heard);
        using (var scene = new Scope(Run.Root.Make("map", o => o.Add(new SystemUpdateHandler())))) Step();
        Assert.Single(watcher.Heard);
        changedComponents.SetDirty<Place>(0);
        Step();
        Assert.Single(watcher.Heard);
    }

    sealed record Scope(SceneObject Scene) : IDisposable
    {
        public void Dispose() => Scene.DestroyNow();
    }

    [Fact]
    public void ASystemExistsOnceAndIsRemovedWithTheFeatureItWasCreatedFor()
    {
        var first = new Feature();
        systems.AddSystemInitializer(first);
        systems.AddSystemInitializer(new Feature());
        Assert.Single(systems.GetAllSystems());
        systems.RemoveSystemInitializer(first);
        Assert.Empty(systems.GetAllSystems());
    }
}
