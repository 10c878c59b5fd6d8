using Wemble.Host;

namespace Wemble.Ui;

/// <summary>The animations of a screen in three presets: how it enters, how it leaves, and one of its own.</summary>
public sealed class MiniTweenController : Component
{
    // Counted from a preset's start, whatever its length: a closing dialog goes in mid-motion.
    const double EndIsToldAfter = .2;

    readonly List<MiniTweenBehaviour> enterMiniTweenBehaviours = [], exitMiniTweenBehaviours = [], customMiniTweenBehaviours = [];
    Sequence? sequence;

    /// <summary>Objects whose behaviours make up the presets.</summary>
    public List<SceneObject> Animators { get; } = [];

    /// <summary>Comes with the first update that moves a preset, never inside the call. Handlers stay for later presets.</summary>
    public Action? OnStart { get; set; }

    /// <summary>Comes 0.2 s after a preset's start. Handlers stay for later presets.</summary>
    public Action? OnEnd { get; set; }

    /// <summary>Collects the presets anew from the <see cref="Animators"/>.</summary>
    public void RefreshTweens()
    {
        foreach (var type in Enum.GetValues<MiniTweenType>())
        {
            var preset = PresetOf(type);
            preset.Clear();
            preset.AddRange(Animators.SelectMany(a => a.Components.OfType<MiniTweenBehaviour>()).Where(b => b.Type == type));
        }
    }

    public void FireTween(MiniTweenType type, bool ignoreDelay)
    {
        sequence?.Kill(complete: true);
        sequence = Object.Sequence().At(0, () => OnStart?.Invoke());
        foreach (var tween in PresetOf(type).SelectMany(b => b.Tween))
            sequence.At(0, ignoreDelay ? tween.After(0) : tween);
        sequence.At(EndIsToldAfter, () => OnEnd?.Invoke());
    }

    List<MiniTweenBehaviour> PresetOf(MiniTweenType type) => type switch
    {
        MiniTweenType.Enter => enterMiniTweenBehaviours,
        MiniTweenType.Exit => exitMiniTweenBehaviours,
        MiniTweenType.Custom => customMiniTweenBehaviours,
        _ => [],
    };
}
