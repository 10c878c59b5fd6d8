namespace Wemble.Map;

/// <summary>An element's link to its scene object.</summary>
public sealed class EngineComponent : MapComponent
{
    Slot<HostEngineContainer> container;

    /// <summary>Null while it has no object: hidden, held back, loading, or on the other map.</summary>
    public HostEngineContainer? HostEngineContainer { get => container.Value; internal set => container.Value = value; }

    /// <summary>Its next object stays unseen for so many seconds.</summary>
    internal double SeenAfter { get; set; }

    internal void ComeIntoSight(double after)
    {
        SeenAfter = after;
        HostEngineContainer?.ComeIntoSight(after);
    }

    public T? GetComponent<T>() where T : HostEngineDataElement => HostEngineContainer?.Data<T>();
}

public interface IEngineCoreService : IService
{
    void Initialize();

    /// <summary>Null while the element has none.</summary>
    SceneObject? ObjectOf(string element);
}

public sealed class EngineCoreService(MapWorld world) : IEngineCoreService
{
    public void Initialize() => world.Attach<EngineComponent>();

    public SceneObject? ObjectOf(string element) => world.Find<EngineComponent>(world[element])?.HostEngineContainer?.Object;
}

/// <summary>An element takes part in the feature that drives a <typeparamref name="T"/>. Marked whenever its object has changed.</summary>
public sealed class EngineBinding<T> : MapComponent where T : HostEngineDataElement
{
    /// <summary>Null without an object, or where its template offers none.</summary>
    public T? EngineDataInstance;
}

/// <summary>Hands a new object's <typeparamref name="T"/> to its feature. It must be brought before the systems that use it.</summary>
sealed class HostEngineSetterSystem<T>(MapWorld world) : MapSystem(world, typeof(EngineComponent)) where T : HostEngineDataElement
{
    public override void Update(Entity entity)
    {
        if (World.Find<EngineBinding<T>>(entity) == null) return;
        World.Change<EngineBinding<T>>(entity).EngineDataInstance = World.Get<EngineComponent>(entity).GetComponent<T>();
    }
}

/// <summary>Runs only for elements whose present object offers a <typeparamref name="T"/>.</summary>
abstract class BoundSystem<T>(MapWorld world, params Type[] interests) : MapSystem(world, interests) where T : HostEngineDataElement
{
    public sealed override void Update(Entity entity)
    {
        if (World.Find<EngineBinding<T>>(entity)?.EngineDataInstance is { } data && data == World.Get<EngineComponent>(entity).GetComponent<T>())
            Update(entity, data);
    }

    protected abstract void Update(Entity entity, T data);
}
