namespace Wemble.Map;

/// <param name="duration">With <paramref name="needToHold"/>: the seconds for which a touch counts.</param>
public sealed record InteractableConfig(string mapElementConfig, bool needToHold = false, int duration = 0);

public sealed class EngineInteractableRepository : MapFeatureRepository<InteractableConfig>
{
    public List<InteractableConfig> interactableConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, InteractableConfig)> Rows() => interactableConfigs.Select(row => (row.mapElementConfig, row));
}

/// <summary>Marked when the flag changes: once as a touch begins, once as it ends.</summary>
public sealed class EngineInteractableComponent : MapComponent
{
    public bool IsInteracted;
}

public sealed class EngineInteractableService(MapWorld world) : MapFeatureService<EngineInteractableRepository>(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new EngineInteractableSystem(World, Repository))];

    protected override void Attach() => World.Attach<EngineInteractableComponent>(Repository);

    sealed class EngineInteractableSystem(MapWorld world, EngineInteractableRepository rows) : MapSystem(world, typeof(InputComponent))
    {
        public override void Update(Entity entity)
        {
            if (World.Find<EngineInteractableComponent>(entity) is not { } state) return;
            var (row, touch) = (rows.GetConfigFromFeatureRepository(entity.Name), World.Get<InputComponent>(entity));
            bool isInteracted = touch.IsTouching && (!row.needToHold || touch.LastTouchDuration <= row.duration);
            if (isInteracted != state.IsInteracted) World.Change<EngineInteractableComponent>(entity).IsInteracted = isInteracted;
        }
    }
}

sealed class InteractionSystem<TFeature>(MapWorld world, Action<Entity> touched) : MapSystem(world, typeof(EngineInteractableComponent))
{
    public override void Update(Entity entity)
    {
        if (World.Get<EngineInteractableComponent>(entity).IsInteracted) touched(entity);
    }
}

public sealed record SwitchMapInteractableConfig(string mapElementConfig, int targetSwitchMapId);

public sealed class Engine_SwitchMapInteractable_Repository : MapFeatureRepository<int>
{
    public List<SwitchMapInteractableConfig> mapSwitchInteractableConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, int)> Rows() => mapSwitchInteractableConfig.Select(row => (row.mapElementConfig, row.targetSwitchMapId));
}

/// <summary>Signposts: touching one asks for its map.</summary>
public interface IEngine_SwitchMapInteractable_Service : IEngineService
{
    /// <summary>The listener outlasts the map: whoever adds one removes it.</summary>
    void AddSwitchEvent(Action<int> toMap);
    void RemoveSwitchEvent(Action<int> toMap);
}

public sealed class Engine_SwitchMapInteractable_Service(MapWorld world)
    : MapFeatureService<Engine_SwitchMapInteractable_Repository>(world), IEngine_SwitchMapInteractable_Service
{
    Action<int>? switchMapEvent;

    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new InteractionSystem<Engine_SwitchMapInteractable_Service>(World, Touched))];

    public void AddSwitchEvent(Action<int> toMap) => switchMapEvent += toMap;
    public void RemoveSwitchEvent(Action<int> toMap) => switchMapEvent -= toMap;

    void Touched(Entity entity)
    {
        if (Repository.Contains(entity.Name)) switchMapEvent?.Invoke(Repository.GetConfigFromFeatureRepository(entity.Name));
    }
}

public sealed class Engine_RunTimeCustomActionInteractable_Component : MapComponent
{
    public Action? CustomRunTimeAction;
}

/// <summary>For whoever waits for a touch on an element that has a row among the interactable ones. Listeners end with the map.</summary>
public interface IEngine_RunTimeCustomActionInteractable_Service : IEngineService
{
    void AddListener(string element, Action touched);
    void RemoveListener(string element, Action touched);
}

public sealed class Engine_RunTimeCustomActionInteractable_Service(MapWorld world) : MapFeatureService(world), IEngine_RunTimeCustomActionInteractable_Service
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new InteractionSystem<Engine_RunTimeCustomActionInteractable_Service>(World, entity => Of(entity.Name).CustomRunTimeAction?.Invoke()))];

    protected override void Attach() => World.Attach<Engine_RunTimeCustomActionInteractable_Component>();

    public void AddListener(string element, Action touched) => Of(element).CustomRunTimeAction += touched;
    public void RemoveListener(string element, Action touched) => Of(element).CustomRunTimeAction -= touched;

    Engine_RunTimeCustomActionInteractable_Component Of(string element) => World.Get<Engine_RunTimeCustomActionInteractable_Component>(element);
}

public sealed class Engine_Arrow_Repository : MapElementList
{
    public List<string> mapElementConfig = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<string> Elements() => mapElementConfig;
}

/// <summary>The arrow of a lesson, on the element's present object.</summary>
public interface IEngine_Arrow_Service : IEngineService
{
    void DisplayArrow(string element);
    void RemoveArrow(string element);
}

public sealed class Engine_Arrow_Service(MapWorld world) : MapFeatureService<Engine_Arrow_Repository>(world), IEngine_Arrow_Service
{
    public void DisplayArrow(string element) => Show(element, true);
    public void RemoveArrow(string element) => Show(element, false);

    void Show(string element, bool isShown)
    {
        if (Repository.Contains(element)) World.Get<EngineComponent>(element).GetComponent<HostEngine_Arrow_Data>()?.arrow.Active = isShown;
    }
}
