namespace Wemble.Map;

/// <summary>
/// Creates the scene object of an element when its template is loaded, and removes it when the element is hidden or the map changes.
/// </summary>
public sealed class EngineInstantiationService(MapWorld world, MapStage stage) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new EngineInstantiationSystem(World, stage))];

    sealed class EngineInstantiationSystem(MapWorld world, MapStage stage)
        : MapSystem(world, typeof(EngineLoadDataComponent), typeof(ActivationComponent))
    {
        /// <summary>
        /// Replaces the element's scene object if its template has changed. If the element has no template now, or belongs to another map,
        /// the old object is only removed.
        /// </summary>
        public override void Update(Entity entity)
        {
            bool isOnCurrentMap = World.Get<ActivationComponent>(entity).IsActive;
            var template = isOnCurrentMap ? World.Get<EngineLoadDataComponent>(entity).CurrentTemplate : null;
            var oldContainer = World.Get<EngineComponent>(entity).HostEngineContainer;
            if (oldContainer?.Template == template) return;
            var root = stage.Root;
            if (root == null) return;

            var component = World.GetAndMarkChanged<EngineComponent>(entity);
            component.HostEngineContainer = null;

            // Objects of the previous map needn't fade out, because an animation hides them while the current map opens.
            oldContainer?.Disappear(fadeOut: stage.IsShowing && isOnCurrentMap);
            if (template == null) return;

            var newContainer = root.Make(entity.Name, template.Build).Find<HostEngineContainer>();
            component.HostEngineContainer = newContainer;
            if (newContainer == null) Run.Current.Note($"Couldn't Find HostEngineContainer on Template: {template.Key}");
            newContainer?.Appear(template, isInView: stage.IsShowing, replacedOtherVariant: oldContainer != null, component.FadeInDelay);
            component.FadeInDelay = 0;  // the delay was only for this object
        }
    }
}
