namespace Wemble.Map;

/// <summary>Shows speech bubbles over the elements. To hide or ask about a bubble, pass the request with which it was shown.</summary>
public interface IBubbleDialogService : IFundamentalService
{
    void ShowBubbleDialog(BubbleDialogRequirement requirement);
    void HideBubbleDialog(BubbleDialogRequirement requirement);
    bool IsBubbleDialogFinish(BubbleDialogRequirement requirement);
}

public sealed record BubbleDialogConfig(string mapElementConfig);

public sealed class BubbleDialogRepository : MapElementList
{
    public List<BubbleDialogConfig> bubbleDialogConfig = [];

    protected override IEnumerable<string> Elements() => bubbleDialogConfig.Select(row => row.mapElementConfig);
}

/// <summary>A request to show a speech bubble over an element. Times are in seconds.</summary>
/// <param name="Message">The translated text.</param>
/// <param name="Delay">The time until the bubble opens. With a delay of exactly 0 it never opens.</param>
/// <param name="BubbleScale">The caller passes 0.4 if the camera is nearest to the map, and up to 0.5 if it is farther away.</param>
public sealed record BubbleDialogRequirement(string MapElementConfig, string Message = "", float Duration = 2, float Delay = .05f,
    float BubbleScale = .4f);

public sealed class BubbleDialogComponent : MapComponent
{
    public string Message = "";

    /// <summary>The remaining times. The bubble is open while the delay is below 0 and the duration above 0.</summary>
    public float Duration, Delay;
    public float BubbleScale;
}

public sealed class BubbleDialogService(MapWorld world) : MapFeatureService<BubbleDialogRepository>(world), IBubbleDialogService
{
    public override IReadOnlyList<SystemKind> Systems => [SystemFrom(() => new BubbleDialogSystem(World))];

    protected override void AddComponents() => World.AddToListed<BubbleDialogComponent>(Repository);

    public void ShowBubbleDialog(BubbleDialogRequirement requirement)
    {
        var bubble = World.GetAndMarkChanged<BubbleDialogComponent>(requirement.MapElementConfig);
        bubble.Message = requirement.Message;
        bubble.Duration = requirement.Duration;
        bubble.Delay = requirement.Delay;
        bubble.BubbleScale = requirement.BubbleScale;
    }

    public void HideBubbleDialog(BubbleDialogRequirement requirement) =>
        World.GetAndMarkChanged<BubbleDialogComponent>(requirement.MapElementConfig).Duration = 0;

    public bool IsBubbleDialogFinish(BubbleDialogRequirement requirement) =>
        World.Get<BubbleDialogComponent>(requirement.MapElementConfig).Duration <= 0;

    sealed class BubbleDialogSystem(MapWorld world) : MapSystem(world, typeof(BubbleDialogComponent))
    {
        const float StepSeconds = (float)Clock.PhysicsSeconds;

        /// <summary>Counts down the delay until the bubble opens, then the duration until it closes.</summary>
        public override void Update(Entity entity)
        {
            var bubble = World.Get<BubbleDialogComponent>(entity);
            if (bubble.Delay > 0) CountDownDelay(bubble);
            else if (bubble.Duration > 0) bubble.Duration -= StepSeconds;
            else return;

            // Mark the component as changed, so that it is updated again in the next step.
            World.MarkChanged<BubbleDialogComponent>(entity);
        }

        static void CountDownDelay(BubbleDialogComponent bubble)
        {
            bubble.Delay -= StepSeconds;
            if (bubble.Delay <= 0) bubble.Delay = -1;  // a delay below 0 means that the bubble is open
        }
    }
}
