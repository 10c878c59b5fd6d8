namespace Wemble.Map;

/// <summary>Connects an element with its scene object.</summary>
public sealed class EngineComponent : MapComponent
{
    Slot<HostEngineContainer> container;

    /// <summary>Null if the element has no scene object, because it is hidden, isn't loaded yet, or belongs to another map.</summary>
    public HostEngineContainer? HostEngineContainer { get => container.Value; internal set => container.Value = value; }

    /// <summary>The seconds after which the element's next scene object fades in.</summary>
    internal double FadeInDelay { get; set; }

    /// <summary>Sets when the element's object fades in. If the element has no object yet, this applies to its next one.</summary>
    internal void FadeInAfter(double delay)
    {
        FadeInDelay = delay;
        HostEngineContainer?.ChangeFadeInDelay(delay);
    }

    public T? GetComponent<T>() where T : HostEngineDataElement => HostEngineContainer?.Data<T>();
}

public interface IEngineCoreService : IService
{
    void Initialize();

    /// <returns>The element's scene object, or null if it has none at the moment.</returns>
    SceneObject? ObjectOf(string element);
}

public sealed class EngineCoreService(MapWorld world) : IEngineCoreService
{
    public void Initialize() => world.AddToAll<EngineComponent>();

    public SceneObject? ObjectOf(string element) => world.Find<EngineComponent>(world[element])?.HostEngineContainer?.Object;
}

/// <summary>
/// Gives a feature the part of an element's scene object that it controls, for example the puppet. Only elements that use the feature have
/// this component. It is marked as changed whenever the element gets another scene object.
/// </summary>
public sealed class EngineBinding<T> : MapComponent where T : HostEngineDataElement
{
    /// <summary>Null if the element has no scene object, or if the object has no such part.</summary>
    public T? EngineDataInstance;
}

/// <summary>
/// Updates an element's <see cref="EngineBinding{T}"/> when its scene object has changed. Features must add this system before the systems
/// that use the binding.
/// </summary>
sealed class HostEngineSetterSystem<T>(MapWorld world) : MapSystem(world, typeof(EngineComponent)) where T : HostEngineDataElement
{
    public override void Update(Entity entity)
    {
        if (World.Find<EngineBinding<T>>(entity) == null) return;
        World.GetAndMarkChanged<EngineBinding<T>>(entity).EngineDataInstance = World.Get<EngineComponent>(entity).GetComponent<T>();
    }
}

/// <summary>Base class of the systems that control one part of the elements' scene objects, for example the puppet.</summary>
abstract class BoundSystem<T>(MapWorld world, params Type[] watchedComponents) : MapSystem(world, watchedComponents)
    where T : HostEngineDataElement
{
    /// <summary>Updates the entity if its current scene object has a part of type <typeparamref name="T"/>.</summary>
    public sealed override void Update(Entity entity)
    {
        var data = World.Find<EngineBinding<T>>(entity)?.EngineDataInstance;
        if (data == null) return;

        // The binding may still hold the part of an earlier scene object.
        bool isCurrent = data == World.Get<EngineComponent>(entity).GetComponent<T>();
        if (isCurrent) Update(entity, data);
    }

    protected abstract void Update(Entity entity, T data);
}
