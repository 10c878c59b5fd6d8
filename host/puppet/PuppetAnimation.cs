namespace Wemble.Host;

enum MarkKind : byte { Event, Sound, Burst }

/// <summary>
/// Something that happens at a certain time of an animation: game code is told of an event, a sound is played or a burst starts.
/// </summary>
/// <param name="Bone">The bone at which a burst starts.</param>
readonly record struct PuppetMark(double Time, MarkKind Kind, string Name, string Bone = "");

/// <summary>What the game needs to know of an animation without drawing it. The movements are in <see cref="PuppetMotion"/>.</summary>
/// <param name="NextAnimation">The animation that follows it if nothing else is played. Empty if there is none.</param>
sealed record PuppetAnimation(string Name, double Length, bool Loops = false, string NextAnimation = "")
{
    /// <summary>Its index among the puppet's animations. -1 if there are no movements to draw.</summary>
    public int Number { get; init; } = -1;

    /// <summary>Sorted by time.</summary>
    public PuppetMark[] Marks { get; init; } = [];

    /// <summary>Seconds in which the previous pose changes into this animation.</summary>
    public double CrossFade { get; init; } = .12;

    /// <summary>
    /// Some animations, such as blinking, are played automatically over the others. These are the shortest and longest number of seconds
    /// between two times. Both are 0 for other animations.
    /// </summary>
    public double MinPause { get; init; }
    public double MaxPause { get; init; }

    /// <summary>An automatic animation is played only during one of these. If empty, it is always played.</summary>
    public string[] OnlyDuring { get; init; } = [];

    /// <summary>
    /// Whether each puppet plays the loop from a different point, so that the flowers of a field don't all move in the same way.
    /// </summary>
    public bool StartsAtRandomPoint { get; init; }

    /// <summary>Used in place of an animation that doesn't exist. It is short, so that code which waits for its end goes on soon.</summary>
    public static PuppetAnimation Missing(string name) => new(name, .3);
}
