namespace Wemble.Map;

/// <summary>Keeps one object of its template for each element of the map that is shown, and none for the others.</summary>
public sealed class EngineInstantiationService(MapWorld world, MapStage stage) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new EngineInstantiationSystem(World, stage))];

    sealed class EngineInstantiationSystem(MapWorld world, MapStage stage) : MapSystem(world, typeof(EngineLoadDataComponent), typeof(ActivationComponent))
    {
        public override void Update(Entity entity)
        {
            bool isActive = World.Get<ActivationComponent>(entity).IsActive;
            var wanted = isActive ? World.Get<EngineLoadDataComponent>(entity).CurrentTemplate : null;
            var before = World.Get<EngineComponent>(entity).HostEngineContainer;
            if (before?.Template == wanted || stage.Root is not { } root) return;
            var link = World.Change<EngineComponent>(entity);
            link.HostEngineContainer = null;
            before?.Leave(inView: stage.IsShowing && isActive);  // maps change behind a cover
            if (wanted == null) return;
            link.HostEngineContainer = root.Make(entity.Name, wanted.Build).Find<HostEngineContainer>();
            if (link.HostEngineContainer == null) Run.Current.Note($"Couldn't Find HostEngineContainer on Template: {wanted.Key}");
            link.HostEngineContainer?.Arrive(wanted, stage.IsShowing, replaces: before != null, link.SeenAfter);
            link.SeenAfter = 0;
        }
    }
}
