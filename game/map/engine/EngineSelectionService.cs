using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Tells the map's scene when the player selects an element. The scene sets the three callbacks when it opens, and removes them when it
/// closes.
/// </summary>
public sealed class EngineSelectionService(MapWorld world) : MapFeatureService(world), IEngineService
{
    /// <summary>Opens the picker for the element with this name. Called once for each touch that selects one.</summary>
    public Action<string>? ShowSelectionPopupForEntity { get; set; }

    /// <summary>Shows the ring that fills up while the player holds an element. Called with the pixel where the touch began.</summary>
    public Action<Vector3>? SetSelectionProgressActive { get; set; }

    /// <summary>Hides the ring.</summary>
    public Action? SetSelectionProgressDeActive { get; set; }

    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new EngineSelectionSystem(this))];

    sealed class EngineSelectionSystem(EngineSelectionService service) : MapSystem(service.World, typeof(SelectionComponent))
    {
        bool isRingShown;

        /// <summary>
        /// Runs once each time the selection state is set. Shows the ring while the player holds an element, and then the picker.
        /// </summary>
        public override void Update(Entity entity)
        {
            switch (World.Get<SelectionComponent>(entity).SelectionState)
            {
                case SelectionState.SelectionStarted:
                    ShowRing(entity);
                    break;
                case SelectionState.SelectionCompleted:
                    service.ShowSelectionPopupForEntity?.Invoke(entity.Name);
                    HideRing();
                    break;
                case SelectionState.NotSelecting or SelectionState.DeactiveSelection:
                    HideRing();
                    break;
            }
        }

        void ShowRing(Entity entity)
        {
            isRingShown = true;
            service.SetSelectionProgressActive?.Invoke(World.Get<InputComponent>(entity).LastFingerPosition);
        }

        void HideRing()
        {
            if (!isRingShown) return;  // the older items use the same ring, and hide it themselves
            isRingShown = false;
            service.SetSelectionProgressDeActive?.Invoke();
        }
    }
}
