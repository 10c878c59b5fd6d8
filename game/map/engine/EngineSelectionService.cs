using System.Numerics;

namespace Wemble.Map;

/// <summary>
/// Tells the map's scene when the player selects an element. The scene sets the three callbacks when it opens, and removes them when it
/// closes.
/// </summary>
public sealed class EngineSelectionService(MapWorld world) : MapFeatureService(world), IEngineService
{
    /// <summary>Opens the picker for the element with this name. Called once for each touch.</summary>
    public Action<string>? ShowSelectionPopupForEntity { get; set; }

    /// <summary>Shows the ring that fills up while the player holds an element. Called with the pixel where the touch began.</summary>
    public Action<Vector3>? SetSelectionProgressActive { get; set; }

    /// <summary>Hides the ring. It may be called while no ring is shown.</summary>
    public Action? SetSelectionProgressDeActive { get; set; }

    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new EngineSelectionSystem(this))];

    sealed class EngineSelectionSystem(EngineSelectionService service) : MapSystem(service.World, typeof(SelectionComponent))
    {
        /// <summary>
        /// Whether the ring is shown because the player is selecting an element. <see cref="ItemPicking"/> uses the same ring.
        /// </summary>
        bool isSelecting;

        /// <summary>Shows the ring while the player holds an element, and then the picker.</summary>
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
                case SelectionState.NotSelecting:
                    HideRing();
                    break;
                case SelectionState.DeactiveSelection:
                    OnMapLocked();
                    break;
            }
        }

        void ShowRing(Entity entity)
        {
            isSelecting = true;
            service.SetSelectionProgressActive?.Invoke(World.Get<InputComponent>(entity).LastFingerPosition);
        }

        /// <summary>Hides the ring if the player was just selecting an element.</summary>
        void OnMapLocked()
        {
            if (isSelecting) HideRing();
        }

        void HideRing()
        {
            isSelecting = false;
            service.SetSelectionProgressDeActive?.Invoke();
        }
    }
}
