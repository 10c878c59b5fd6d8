namespace Wemble.Map;

/// <param name="needToHold">If true, the touch counts only for the first <paramref name="duration"/> seconds.</param>
public sealed record InteractableConfig(string mapElementConfig, bool needToHold = false, int duration = 0);

public sealed class EngineInteractableRepository : MapFeatureRepository<InteractableConfig>
{
    public List<InteractableConfig> interactableConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, InteractableConfig)> Rows() => interactableConfigs.Select(row => (row.mapElementConfig, row));
}

/// <summary>Whether the player touches an element. It is marked as changed only when a touch begins or ends.</summary>
public sealed class EngineInteractableComponent : MapComponent
{
    public bool IsInteracted;
}

/// <summary>Finds out whether the player touches an element. The features below react to it.</summary>
public sealed class EngineInteractableService(MapWorld world) : MapFeatureService<EngineInteractableRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new EngineInteractableSystem(World, Repository))];

    protected override void AddComponents() => World.AddToListed<EngineInteractableComponent>(Repository);

    sealed class EngineInteractableSystem(MapWorld world, EngineInteractableRepository repository)
        : MapSystem(world, typeof(InputComponent))
    {
        /// <summary>Stores whether the player touches the element.</summary>
        public override void Update(Entity entity)
        {
            var component = World.Find<EngineInteractableComponent>(entity);
            if (component == null) return;
            var config = repository.GetConfigFromFeatureRepository(entity.Name);
            var touch = World.Get<InputComponent>(entity);

            // In spite of its name, needToHold doesn't ask for a long touch. It ends the touch after some seconds, even if the player still
            // holds the element.
            bool isTouchTooLong = config.needToHold && touch.LastTouchDuration > config.duration;
            bool isInteracted = touch.IsTouching && !isTouchTooLong;
            if (isInteracted != component.IsInteracted)
                World.GetAndMarkChanged<EngineInteractableComponent>(entity).IsInteracted = isInteracted;
        }
    }
}

/// <summary>Calls <paramref name="onTouch"/> when the player begins to touch an element.</summary>
/// <typeparam name="TFeature">The feature that adds the system. There can be only one system of each type, so each feature needs its
/// own.</typeparam>
sealed class InteractionSystem<TFeature>(MapWorld world, Action<Entity> onTouch) : MapSystem(world, typeof(EngineInteractableComponent))
{
    public override void Update(Entity entity)
    {
        if (World.Get<EngineInteractableComponent>(entity).IsInteracted) onTouch(entity);
    }
}

public sealed record SwitchMapInteractableConfig(string mapElementConfig, int targetSwitchMapId);

public sealed class Engine_SwitchMapInteractable_Repository : MapFeatureRepository<int>
{
    public List<SwitchMapInteractableConfig> mapSwitchInteractableConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, int)> Rows() =>
        mapSwitchInteractableConfig.Select(row => (row.mapElementConfig, row.targetSwitchMapId));
}

/// <summary>Signposts: when the player taps one, the listeners are called with the number of the map to which it leads.</summary>
public interface IEngine_SwitchMapInteractable_Service : IEngineService
{
    /// <summary>Listeners stay when the map's scene closes, so they must be removed again.</summary>
    void AddSwitchEvent(Action<int> listener);
    void RemoveSwitchEvent(Action<int> listener);
}

public sealed class Engine_SwitchMapInteractable_Service(MapWorld world)
    : MapFeatureService<Engine_SwitchMapInteractable_Repository>(world), IEngine_SwitchMapInteractable_Service
{
    Action<int>? switchMapEvent;

    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new InteractionSystem<Engine_SwitchMapInteractable_Service>(World, OnTouch))];

    public void AddSwitchEvent(Action<int> listener) => switchMapEvent += listener;
    public void RemoveSwitchEvent(Action<int> listener) => switchMapEvent -= listener;

    void OnTouch(Entity entity)
    {
        if (Repository.Contains(entity.Name)) switchMapEvent?.Invoke(Repository.GetConfigFromFeatureRepository(entity.Name));
    }
}

public sealed class Engine_RunTimeCustomActionInteractable_Component : MapComponent
{
    public Action? CustomRunTimeAction;
}

/// <summary>
/// Calls listeners when the player touches a certain element. The element needs a row in <see cref="EngineInteractableRepository"/>. The
/// listeners are dropped when the map is built anew.
/// </summary>
public interface IEngine_RunTimeCustomActionInteractable_Service : IEngineService
{
    void AddListener(string element, Action listener);
    void RemoveListener(string element, Action listener);
}

public sealed class Engine_RunTimeCustomActionInteractable_Service(MapWorld world)
    : MapFeatureService(world), IEngine_RunTimeCustomActionInteractable_Service
{
    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new InteractionSystem<Engine_RunTimeCustomActionInteractable_Service>(World, OnTouch))];

    protected override void AddComponents() => World.AddToAll<Engine_RunTimeCustomActionInteractable_Component>();

    public void AddListener(string element, Action listener) => ComponentOf(element).CustomRunTimeAction += listener;
    public void RemoveListener(string element, Action listener) => ComponentOf(element).CustomRunTimeAction -= listener;

    void OnTouch(Entity entity) => ComponentOf(entity.Name).CustomRunTimeAction?.Invoke();

    Engine_RunTimeCustomActionInteractable_Component ComponentOf(string element) =>
        World.Get<Engine_RunTimeCustomActionInteractable_Component>(element);
}

public sealed class Engine_Arrow_Repository : MapElementList
{
    public List<string> mapElementConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<string> Elements() => mapElementConfig;
}

/// <summary>Shows an arrow over an element during a tutorial. The arrow is lost if the element gets another scene object.</summary>
public interface IEngine_Arrow_Service : IEngineService
{
    void DisplayArrow(string element);
    void RemoveArrow(string element);
}

public sealed class Engine_Arrow_Service(MapWorld world) : MapFeatureService<Engine_Arrow_Repository>(world), IEngine_Arrow_Service
{
    public void DisplayArrow(string element) => SetArrowActive(element, true);
    public void RemoveArrow(string element) => SetArrowActive(element, false);

    void SetArrowActive(string element, bool isActive)
    {
        if (!Repository.Contains(element)) return;
        World.Get<EngineComponent>(element).GetComponent<HostEngine_Arrow_Data>()?.arrow.Active = isActive;
    }
}
