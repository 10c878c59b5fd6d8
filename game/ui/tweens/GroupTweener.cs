using Wemble.Host;

namespace Wemble.Ui;

/// <summary>Brings a group of things in one after another, each from an offset to where it is.</summary>
public abstract class GroupTweener<T> : Component where T : class
{
    public bool GetChildrenOfObjects { get; init; }
    public List<SceneObject> ParentObjects { get; init; } = [];
    public List<SceneObject> IgnoreObjects { get; init; } = [];

    /// <summary>In the order of their entrance. Every <see cref="Play"/> adds the children it gathers.</summary>
    public List<T> Targets { get; init; } = [];
    public bool PlayOnStart { get; init; }
    public float InitialDelay { get; init; } = .1f;
    public float Duration { get; init; } = .5f;

    /// <summary>From one entrance to the next.</summary>
    public float Delay { get; init; } = .1f;
    public Ease Ease { get; init; }

    protected override void Started()
    {
        if (PlayOnStart) Play();
    }

    public void Play()
    {
        if (GetChildrenOfObjects) AddToTargetsFromParentTransforms();
        for (int i = 0; i < Targets.Count; i++)
            if (Targets[i].Living() is { } target) PlayTween(target, Delay * i + InitialDelay);
    }

    public void AddToTargetsFromParentTransforms()
    {
        foreach (var parent in ParentObjects)
            foreach (var child in parent.Children)
                if (!IgnoreObjects.Contains(child) && ElementOf(child) is { } element) Targets.Add(element);
    }

    protected abstract T? ElementOf(SceneObject child);
    protected abstract void PlayTween(T target, float delay);
}
