namespace Wemble.Map;

/// <summary>
/// Opens an element's speech bubble when the delay in its <see cref="BubbleDialogComponent"/> has passed, and closes it after the
/// duration.
/// </summary>
public sealed class EngineBubbleDialogService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
    [
        SystemFrom(() => new HostEngineSetterSystem<HostEngineBubbleDialogData>(World)),
        SystemFrom(() => new EngineBubbleDialogSystem(World)),
    ];

    protected override void AddComponents() =>
        World.AddToListed<EngineBinding<HostEngineBubbleDialogData>>(World.Config<BubbleDialogRepository>());

    sealed class EngineBubbleDialogSystem(MapWorld world) : BoundSystem<HostEngineBubbleDialogData>(world, typeof(BubbleDialogComponent))
    {
        protected override void Update(Entity entity, HostEngineBubbleDialogData data)
        {
            var component = World.Get<BubbleDialogComponent>(entity);

            // The delay counts down first, until it is below 0. Only then the duration counts down, while the bubble is open.
            bool shouldBeOpen = component.Delay < 0 && component.Duration > 0;

            var openBubble = data.Bubble.Value;
            if (openBubble != null && (!shouldBeOpen || openBubble.Message != component.Message))
            {
                openBubble.CloseBubble();
                data.Bubble.Value = null;
            }

            if (!shouldBeOpen || data.Bubble.Value != null) return;
            data.Bubble.Value = BubbleDialogItem.Open(component.Message, data.characterTransform, component.BubbleScale);
        }
    }
}
