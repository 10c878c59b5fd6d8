namespace Wemble.Map;

/// <summary>Writes the finger on an element's object into its <see cref="InputComponent"/>.</summary>
public sealed class EngineInputService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineInputData>(World)), Kind(() => new EngineInputSystem(World))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineInputData>>();

    sealed class EngineInputSystem(MapWorld world) : BoundSystem<HostEngineInputData>(world, typeof(EngineComponent))
    {
        protected override void Update(Entity entity, HostEngineInputData data)
        {
            var touched = data.touchSelectable.Object;
            if (touched.Find<TouchCounter>() == null) touched.Add(new TouchCounter(World, entity, data.touchSelectable));
        }
    }

    /// <summary>Counts one element's touch in tenths of a second; the first tenth at once.</summary>
    sealed class TouchCounter(MapWorld world, Entity entity, TapArea area) : Component
    {
        const double Tick = .1;

        readonly InputComponent touch = world.Get<InputComponent>(entity);
        Routine? counting;

        /// <summary>A signpost asks for a click: the town is dragged by it too.</summary>
        protected override void Created()
        {
            if (world.Config<Engine_SwitchMapInteractable_Repository>().Contains(entity.Name)) area.Tapped += () => Press(default);
            else area.Pressed += Press;
        }

        /// <summary>An object that goes under the finger ends the touch.</summary>
        protected override void Disabled()
        {
            if (counting != null && world.Find<InputComponent>(entity) == touch) Release();
        }

        void Press(Finger finger)
        {
            counting?.Stop();
            (touch.IsTouching, touch.HasSelected, touch.LastFingerPosition) = (true, false, new(finger.At, 0));
            counting = Begin(Count());
        }

        IEnumerator<Wait> Count()
        {
            double since = Clock.Real;
            Tell(1);
            yield return Wait.Step;  // the systems must see even the shortest click
            for (int ticks = 1; area.IsHeld;)
            {
                if (Clock.Real - since >= ticks * Tick - 1e-6) Tell(++ticks);
                yield return Wait.Frame;
            }
            Release();
        }

        void Tell(int ticks) => world.Change<InputComponent>(entity).LastTouchDuration = (float)(ticks * Tick);

        void Release()
        {
            counting = null;
            world.Change<InputComponent>(entity).IsTouching = false;
        }
    }
}
