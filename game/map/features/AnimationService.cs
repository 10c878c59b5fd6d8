namespace Wemble.Map;

public sealed record AnimationWithDuration(string animation, float duration = 0);

public sealed record AnimationConfig(string mapElementConfig, List<AnimationWithDuration> animationsWithDuration, string defaultAnimation)
{
    /// <summary>Whatever its case: "Walk" finds a puppet's <c>walk</c>. -1 where there is none.</summary>
    public int IndexOf(string animation) =>
        animationsWithDuration.FindIndex(entry => entry.animation.Equals(animation, StringComparison.OrdinalIgnoreCase));
}

public sealed class AnimationRepository : MapFeatureRepository<AnimationConfig>
{
    public List<AnimationConfig> animationConfigs = [];

    protected override bool LaterRowWins => true;
    protected override IEnumerable<(string, AnimationConfig)> Rows() => animationConfigs.Select(row => (row.mapElementConfig, row));

    public string GetDefaultAnimation(string element) => GetConfigFromFeatureRepository(element).defaultAnimation;
}

public sealed class AnimationComponent : MapComponent, IDatabaseComponent
{
    public string CurrentAnimation = "Idle";

    /// <summary>Its place in the element's list; -1 where it has none.</summary>
    public int CurrentIndex;
}

/// <summary>What an element plays, in a loop. An element without a row is passed over.</summary>
public interface IAnimationService : IFundamentalService, IResettableMapService
{
    void SetAnimation(string element, string animation);
    void SetAnimationToDefault(string element);

    /// <summary>Null for an element without a row.</summary>
    string? CurrentAnimation(string element);
}

public sealed class AnimationService(MapWorld world) : MapFeatureService<AnimationRepository>(world), IAnimationService
{
    protected override void Attach() => World.Attach<AnimationComponent>(Repository);

    public void SetAnimation(string element, string animation)
    {
        if (!Repository.Contains(element)) return;
        var state = World.Change<AnimationComponent>(element);
        state.CurrentAnimation = animation;
        state.CurrentIndex = Repository.GetConfigFromFeatureRepository(element).IndexOf(animation);
    }

    public void SetAnimationToDefault(string element)
    {
        if (Repository.Contains(element)) SetAnimation(element, Repository.GetDefaultAnimation(element));
    }

    public string? CurrentAnimation(string element) => World.Find<AnimationComponent>(World[element])?.CurrentAnimation;

    public void Reset()
    {
        foreach (var entity in World.All) SetAnimationToDefault(entity.Name);
    }
}
