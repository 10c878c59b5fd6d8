namespace Wemble.Map;

/// <summary>Opens an element's bubble when its delay has run out, and closes it when its time has.</summary>
public sealed class EngineBubbleDialogService(MapWorld world) : MapFeatureService(world), IEngineService
{
    public override IReadOnlyList<SystemKind> Systems =>
        [Kind(() => new HostEngineSetterSystem<HostEngineBubbleDialogData>(World)), Kind(() => new EngineBubbleDialogSystem(World))];

    protected override void Attach() => World.Attach<EngineBinding<HostEngineBubbleDialogData>>(World.Config<BubbleDialogRepository>());

    sealed class EngineBubbleDialogSystem(MapWorld world) : BoundSystem<HostEngineBubbleDialogData>(world, typeof(BubbleDialogComponent))
    {
        protected override void Update(Entity entity, HostEngineBubbleDialogData data)
        {
            var said = World.Get<BubbleDialogComponent>(entity);
            bool isDue = said.Delay < 0 && said.Duration > 0;
            if (data.Bubble.Value is { } open && (!isDue || open.Message != said.Message))
            {
                open.CloseBubble();
                data.Bubble.Value = null;
            }
            if (!isDue || data.Bubble.Value != null) return;
            data.Bubble.Value = BubbleDialogItem.Open(said.Message, data.characterTransform, said.BubbleScale);
        }
    }
}
