using System.Numerics;

namespace Wemble.Map;

public enum SelectionState { NotSelecting, SelectionStarted, SelectionCompleted, DeactiveSelection }

/// <summary>One look in the picker.</summary>
/// <param name="icon">A picture's name.</param>
public sealed record SelectionElementConfig(VariationElementConfig variationElementConfig, string icon);

/// <summary>An element's looks, and where the camera goes while the player chooses.</summary>
public sealed record SelectionConfig(List<SelectionElementConfig> selectionElementConfigs, float cameraSize = 3.6f, Vector3 cameraPosition = default)
{
    /// <summary>That look if the picker offers it, else its first.</summary>
    public int LookFor(int index) => selectionElementConfigs.Exists(look => look.variationElementConfig.index == index)
        ? index : selectionElementConfigs[0].variationElementConfig.index;
}

public sealed record MapElementToSelectionConfigsPair(string mapElementConfig, SelectionConfig SelectionConfig);

public sealed class SelectionRepository : MapFeatureRepository<SelectionConfig>
{
    public List<MapElementToSelectionConfigsPair> mapElementToSelectionConfigsPairs = [];

    /// <summary>Seconds of holding until the ring shows, and from then until the picker opens.</summary>
    public float selectionDelay = .3f, selectionDuration = .4f;

    protected override IEnumerable<(string, SelectionConfig)> Rows() =>
        mapElementToSelectionConfigsPairs.Select(row => (row.mapElementConfig, row.SelectionConfig));
}

public sealed class SelectionComponent : MapComponent
{
    public SelectionState SelectionState;
}

/// <summary>Turns a held finger into the choice of an element.</summary>
public interface ISelectionService : IFundamentalService
{
    /// <summary>Whether the picker is open: a touch then goes over to its element without holding. Set by the picker's part of the scene.</summary>
    Func<bool>? IsPopupActive { get; set; }

    void SetSelectionState(string element, SelectionState state);
    void LockSelection();
    void UnLockSelection();
}

public sealed class SelectionService(MapWorld world, MapStage stage) : MapFeatureService<SelectionRepository>(world), ISelectionService
{
    public Func<bool>? IsPopupActive { get; set; }

    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new SelectionSystem(this, stage))];

    protected override void Attach() => World.Attach<SelectionComponent>(Repository);

    public void SetSelectionState(string element, SelectionState state) => Set(World[element], state);
    public void LockSelection() => Array.ForEach(World.All, entity => Set(entity, SelectionState.DeactiveSelection));
    public void UnLockSelection() => Array.ForEach(World.All, entity => Set(entity, SelectionState.NotSelecting));

    void Set(Entity entity, SelectionState state)
    {
        if (World.Find<SelectionComponent>(entity) != null) World.Change<SelectionComponent>(entity).SelectionState = state;
    }

    sealed class SelectionSystem(SelectionService service, MapStage stage) : MapSystem(service.World, typeof(InputComponent))
    {
        Vector3 cameraLastPosition = stage.CameraPosition;

        public override void Update(Entity entity)
        {
            bool hasCameraMoved = stage.CameraPosition != cameraLastPosition;
            cameraLastPosition = stage.CameraPosition;
            if (World.Find<SelectionComponent>(entity)?.SelectionState is not { } state || state == SelectionState.DeactiveSelection) return;
            var touch = World.Get<InputComponent>(entity);
            if (touch.HasSelected) return;
            if (hasCameraMoved)
            {
                // No later update would take the ring away.
                if (!touch.IsTouching && state == SelectionState.SelectionStarted) service.Set(entity, SelectionState.NotSelecting);
                return;
            }
            if ((service.IsPopupActive?.Invoke() ?? true ? SelectionState.SelectionCompleted : StateOf(touch)) is not { } next) return;
            touch.HasSelected = next == SelectionState.SelectionCompleted;
            if (next != state || touch.HasSelected) service.Set(entity, next);
        }

        /// <returns>Null while the finger has not been down for long enough to mean anything.</returns>
        SelectionState? StateOf(InputComponent touch)
        {
            float held = MathF.Round(touch.LastTouchDuration - service.Repository.selectionDelay, 3);
            if (held > service.Repository.selectionDuration) return SelectionState.SelectionCompleted;
            if (!touch.IsTouching) return SelectionState.NotSelecting;
            return held < 0 ? null : SelectionState.SelectionStarted;
        }
    }
}
