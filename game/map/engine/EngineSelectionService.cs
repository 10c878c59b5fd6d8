using System.Numerics;

namespace Wemble.Map;

/// <summary>Tells the scene when to show the ring and the picker. The scene sets the three calls, and takes them back when it goes.</summary>
public sealed class EngineSelectionService(MapWorld world) : MapFeatureService(world), IEngineService
{
    /// <summary>With the element's name; once for each touch.</summary>
    public Action<string>? ShowSelectionPopupForEntity { get; set; }

    /// <summary>With the pixel where the finger came down.</summary>
    public Action<Vector3>? SetSelectionProgressActive { get; set; }

    /// <summary>Also when no ring shows.</summary>
    public Action? SetSelectionProgressDeActive { get; set; }

    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new EngineSelectionSystem(this))];

    sealed class EngineSelectionSystem(EngineSelectionService scene) : MapSystem(scene.World, typeof(SelectionComponent))
    {
        int? ringOn;

        public override void Update(Entity entity)
        {
            var state = World.Get<SelectionComponent>(entity).SelectionState;
            if (state == SelectionState.SelectionStarted)
            {
                ringOn = entity.Index;
                scene.SetSelectionProgressActive?.Invoke(World.Get<InputComponent>(entity).LastFingerPosition);
                return;
            }
            if (state == SelectionState.SelectionCompleted) scene.ShowSelectionPopupForEntity?.Invoke(entity.Name);
            // A lock says nothing, unless it comes in the middle of a hold.
            if (state == SelectionState.DeactiveSelection && ringOn != entity.Index) return;
            ringOn = null;
            scene.SetSelectionProgressDeActive?.Invoke();
        }
    }
}
