namespace Wemble.Map;

public sealed record BubbleDialogConfig(string mapElementConfig);

public sealed class BubbleDialogRepository : MapElementList
{
    public List<BubbleDialogConfig> bubbleDialogConfig = [];

    protected override IEnumerable<string> Elements() => bubbleDialogConfig.Select(row => row.mapElementConfig);
}

/// <param name="Message">The words as they are shown, not a term.</param>
/// <param name="Delay">A bubble opens once this has gone below 0: with exactly 0 it never does.</param>
/// <param name="BubbleScale">0.4 where the camera is nearest, 0.5 where it is farthest.</param>
public sealed record BubbleDialogRequirement(string MapElementConfig, string Message = "", float Duration = 2, float Delay = .05f,
    float BubbleScale = .4f);

public sealed class BubbleDialogComponent : MapComponent
{
    public string Message = "";
    public float Duration, Delay, BubbleScale;
}

/// <summary>Words over an element's head, after a delay and for a time.</summary>
public interface IBubbleDialogService : IFundamentalService
{
    void ShowBubbleDialog(BubbleDialogRequirement requirement);
    void HideBubbleDialog(BubbleDialogRequirement requirement);
    bool IsBubbleDialogFinish(BubbleDialogRequirement requirement);
}

public sealed class BubbleDialogService(MapWorld world) : MapFeatureService<BubbleDialogRepository>(world), IBubbleDialogService
{
    public override IReadOnlyList<SystemKind> Systems => [Kind(() => new BubbleDialogSystem(World))];

    protected override void Attach() => World.Attach<BubbleDialogComponent>(Repository);

    public void ShowBubbleDialog(BubbleDialogRequirement requirement)
    {
        var bubble = World.Change<BubbleDialogComponent>(requirement.MapElementConfig);
        (_, bubble.Message, bubble.Duration, bubble.Delay, bubble.BubbleScale) = requirement;
    }

    public void HideBubbleDialog(BubbleDialogRequirement requirement) => World.Change<BubbleDialogComponent>(requirement.MapElementConfig).Duration = 0;

    public bool IsBubbleDialogFinish(BubbleDialogRequirement requirement) => World.Get<BubbleDialogComponent>(requirement.MapElementConfig).Duration <= 0;

    sealed class BubbleDialogSystem(MapWorld world) : MapSystem(world, typeof(BubbleDialogComponent))
    {
        const float Step = (float)Clock.PhysicsSeconds;

        public override void Update(Entity entity)
        {
            var bubble = World.Get<BubbleDialogComponent>(entity);
            // A delay of whole steps must not come to rest on 0, where no bubble opens.
            if (bubble.Delay > 0) bubble.Delay = bubble.Delay == Step ? -float.Epsilon : bubble.Delay - Step;
            else if (bubble.Duration > 0) bubble.Duration -= Step;
            else return;
            World.Mark<BubbleDialogComponent>(entity);
        }
    }
}
