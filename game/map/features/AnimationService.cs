namespace Wemble.Map;

/// <summary>Sets which animation an element repeats. Nothing happens for elements without a row.</summary>
public interface IAnimationService : IFundamentalService, IResettableMapService
{
    void SetAnimation(string element, string animation);
    void SetAnimationToDefault(string element);

    /// <returns>Null if the element has no row.</returns>
    string? CurrentAnimation(string element);
}

public sealed record AnimationWithDuration(string animation, float duration = 0);

public sealed record AnimationConfig(string mapElementConfig, List<AnimationWithDuration> animationsWithDuration, string defaultAnimation)
{
    /// <summary>Upper and lower case don't matter, so "Walk" finds the animation <c>walk</c>.</summary>
    /// <returns>-1 if the element has no such animation.</returns>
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

    /// <summary>The animation's position in the element's list. If it isn't in the list, this is -1 and puppets don't play it.</summary>
    public int CurrentIndex;
}

public sealed class AnimationService(MapWorld world) : MapFeatureService<AnimationRepository>(world), IAnimationService
{
    protected override void AddComponents() => World.AddToListed<AnimationComponent>(Repository);

    public void SetAnimation(string element, string animation)
    {
        if (!Repository.Contains(element)) return;
        var component = World.GetAndMarkChanged<AnimationComponent>(element);
        component.CurrentAnimation = animation;
        component.CurrentIndex = Repository.GetConfigFromFeatureRepository(element).IndexOf(animation);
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
