using System.Numerics;

namespace Wemble.Map;

/// <summary>Lets the player select an element by holding it. Then a picker opens, in which they choose another variant of it.</summary>
public interface ISelectionService : IFundamentalService
{
    /// <summary>
    /// Tells whether the picker is open. Then a short touch selects another element. The map's scene sets this function.
    /// </summary>
    Func<bool>? IsPopupActive { get; set; }

    void SetSelectionState(string element, SelectionState state);
    void LockSelection();
    void UnLockSelection();
}

/// <summary>How far the player has selected an element. With <c>DeactiveSelection</c>, they can't select it.</summary>
public enum SelectionState { NotSelecting, SelectionStarted, SelectionCompleted, DeactiveSelection }

/// <summary>One of the variants among which the player can choose.</summary>
/// <param name="icon">The name of the picture in the picker.</param>
public sealed record SelectionElementConfig(VariationElementConfig variationElementConfig, string icon);

/// <summary>The variants of an element among which the player can choose, and the camera's place while the picker is open.</summary>
public sealed record SelectionConfig(
    List<SelectionElementConfig> selectionElementConfigs, float cameraSize = 3.6f, Vector3 cameraPosition = default)
{
    /// <returns>The given variant if the player can choose it, otherwise the first one that they can choose.</returns>
    public int SelectableVariationOrFirst(int index)
    {
        bool isSelectable = selectionElementConfigs.Exists(choice => choice.variationElementConfig.index == index);
        return isSelectable ? index : selectionElementConfigs[0].variationElementConfig.index;
    }
}

public sealed record MapElementToSelectionConfigsPair(string mapElementConfig, SelectionConfig SelectionConfig);

public sealed class SelectionRepository : MapFeatureRepository<SelectionConfig>
{
    public List<MapElementToSelectionConfigsPair> mapElementToSelectionConfigsPairs = [];

    /// <summary>
    /// Times in seconds. After the player has held an element for the delay, a ring appears and fills up. It is full after the duration,
    /// and the picker opens.
    /// </summary>
    public float selectionDelay = .3f, selectionDuration = .4f;

    protected override IEnumerable<(string, SelectionConfig)> Rows() =>
        mapElementToSelectionConfigsPairs.Select(row => (row.mapElementConfig, row.SelectionConfig));
}

public sealed class SelectionComponent : MapComponent
{
    public SelectionState SelectionState;
}

public sealed class SelectionService(MapWorld world, MapStage stage) : MapFeatureService<SelectionRepository>(world), ISelectionService
{
    public Func<bool>? IsPopupActive { get; set; }

    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new SelectionSystem(this, stage))];

    /// <summary>Also true while <see cref="IsPopupActive"/> isn't set: short touches then select, too.</summary>
    bool IsPickerOpen => IsPopupActive?.Invoke() ?? true;

    protected override void AddComponents() => World.AddToListed<SelectionComponent>(Repository);

    public void SetSelectionState(string element, SelectionState state) => SetState(World[element], state);
    public void LockSelection() => Array.ForEach(World.All, entity => SetState(entity, SelectionState.DeactiveSelection));
    public void UnLockSelection() => Array.ForEach(World.All, entity => SetState(entity, SelectionState.NotSelecting));

    void SetState(Entity entity, SelectionState state)
    {
        if (World.Find<SelectionComponent>(entity) != null) World.GetAndMarkChanged<SelectionComponent>(entity).SelectionState = state;
    }

    sealed class SelectionSystem(SelectionService service, MapStage stage) : MapSystem(service.World, typeof(InputComponent))
    {
        Vector3 lastCameraPosition = stage.CameraPosition;

        /// <summary>
        /// Runs ten times a second while the player touches this element, and once more when the touch ends. The player selects the element
        /// by holding it, but not while the map moves.
        /// </summary>
        public override void Update(Entity entity)
        {
            bool isMapMoving = stage.CameraPosition != lastCameraPosition;
            lastCameraPosition = stage.CameraPosition;

            var selection = World.Find<SelectionComponent>(entity);
            if (selection == null) return;
            var state = selection.SelectionState;
            if (state == SelectionState.DeactiveSelection) return;
            var touch = World.Get<InputComponent>(entity);
            if (touch.HasSelectedElement) return;  // each touch selects only once

            if (isMapMoving)
            {
                // If the touch ends while the map moves, the element isn't selected.
                bool hasTouchEnded = !touch.IsTouching;
                if (hasTouchEnded && state == SelectionState.SelectionStarted) service.SetState(entity, SelectionState.NotSelecting);
                return;
            }

            var newState = StateAfter(touch);
            if (newState == null) return;
            if (newState == SelectionState.SelectionCompleted)
            {
                touch.HasSelectedElement = true;
                service.SetState(entity, SelectionState.SelectionCompleted);  // opens the picker
            }
            else if (newState != state) service.SetState(entity, newState.Value);
        }

        /// <returns>The new state of the touched element. Null if the touch is still too short to count as holding.</returns>
        SelectionState? StateAfter(InputComponent touch)
        {
            // While the picker is open, each touch selects the element at once. The player needn't hold it.
            if (service.IsPickerOpen) return SelectionState.SelectionCompleted;

            // Rounded, because the difference of two floats isn't exact.
            float secondsSinceDelay = MathF.Round(touch.LastTouchDuration - service.Repository.selectionDelay, 3);
            if (secondsSinceDelay > service.Repository.selectionDuration) return SelectionState.SelectionCompleted;
            if (!touch.IsTouching) return SelectionState.NotSelecting;
            if (secondsSinceDelay < 0) return null;
            return SelectionState.SelectionStarted;
        }
    }
}
