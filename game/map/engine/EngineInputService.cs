namespace Wemble.Map;

/// <summary>Writes touches on an element's scene object into the element's <see cref="InputComponent"/>.</summary>
public sealed class EngineInputService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [SystemFrom(() => new HostEngineSetterSystem<HostEngineInputData>(World)), SystemFrom(() => new EngineInputSystem(World))];

    protected override void AddComponents() => World.AddToAll<EngineBinding<HostEngineInputData>>();

    sealed class EngineInputSystem(MapWorld world) : BoundSystem<HostEngineInputData>(world, typeof(EngineComponent))
    {
        protected override void Update(Entity entity, HostEngineInputData data)
        {
            var touchedObject = data.touchSelectable.Object;
            if (touchedObject.Find<TouchCounter>() == null) touchedObject.Add(new TouchCounter(World, entity, data.touchSelectable));
        }
    }

    /// <summary>Measures how long the player touches an element, in ticks of a tenth of a second.</summary>
    sealed class TouchCounter(MapWorld world, Entity entity, TapArea area) : Component
    {
        const double TickSeconds = .1;

        readonly InputComponent touch = world.Get<InputComponent>(entity);
        Routine? counting;

        protected override void Created()
        {
            // A signpost reacts only to a tap, because the player may also press it to drag the map.
            bool isSignpost = world.Config<Engine_SwitchMapInteractable_Repository>().Contains(entity.Name);
            if (isSignpost) area.Tapped += () => BeginTouch(default);
            else area.Pressed += BeginTouch;
        }

        /// <summary>Ends the touch if the object is removed while the player holds it.</summary>
        protected override void Disabled()
        {
            if (counting == null) return;
            bool isSameMap = world.Find<InputComponent>(entity) == touch;  // a map that is built anew has other components
            if (isSameMap) EndTouch();
        }

        void BeginTouch(Finger finger)
        {
            counting?.Stop();
            touch.IsTouching = true;
            touch.HasSelectedElement = false;
            touch.LastFingerPosition = new(finger.At, 0);
            counting = Begin(CountTicks());
        }

        /// <summary>
        /// Updates the touch's duration every tenth of a second, until the player lifts the finger or adds a second one. With two fingers
        /// they zoom the map, and don't want to select an element. The systems that react to touches see the duration in the next physics
        /// step.
        /// </summary>
        IEnumerator<Wait> CountTicks()
        {
            double startTime = Clock.Real;
            int tickCount = 1;
            SetDuration(tickCount);

            yield return Wait.PhysicsStep;  // even the shortest touch lasts until the systems have seen it
            while (area.IsHeld && Run.Get<Touch>().FingerCount == 1)
            {
                double heldSeconds = Clock.Real - startTime;
                double tolerance = 1e-6;  // for rounding errors
                if (heldSeconds >= tickCount * TickSeconds - tolerance)
                {
                    tickCount++;
                    SetDuration(tickCount);
                }
                yield return Wait.Frame;
            }
            EndTouch();
        }

        void SetDuration(int tickCount) =>
            world.GetAndMarkChanged<InputComponent>(entity).LastTouchDuration = (float)(tickCount * TickSeconds);

        void EndTouch()
        {
            counting = null;
            world.GetAndMarkChanged<InputComponent>(entity).IsTouching = false;
        }
    }
}
