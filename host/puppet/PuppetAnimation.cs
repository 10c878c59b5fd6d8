namespace Wemble.Host;

enum MarkKind : byte { Event, Sound, Burst }

/// <summary>Something that happens at a moment of an animation.</summary>
/// <param name="Bone">Where a burst is thrown.</param>
readonly record struct PuppetMark(double Time, MarkKind Kind, string Name, string Bone = "");

/// <summary>What is known of an animation without drawing it.</summary>
sealed record PuppetAnimation(string Name, double Length, bool Loops = false, string NextAnimation = "")
{
    /// <summary>Its place among the puppet's animations; -1: nothing is drawn for it.</summary>
    public int Number { get; init; } = -1;

    /// <summary>In the order of their times.</summary>
    public PuppetMark[] Marks { get; init; } = [];

    /// <summary>Seconds of cross-fade from the pose before.</summary>
    public double CrossFade { get; init; } = .12;

    /// <summary>Seconds between its plays where it comes by itself, over the others: a blink. 0: it never does.</summary>
    public double MinPause { get; init; }
    public double MaxPause { get; init; }

    /// <summary>Only while one of these plays below; empty: always.</summary>
    public string[] OnlyDuring { get; init; } = [];

    /// <summary>A loop that begins at any of its moments: a field of flowers does not nod as one.</summary>
    public bool StartsAtRandomPoint { get; init; }

    /// <summary>So short that nobody waits long for a picture that does not exist yet.</summary>
    public static PuppetAnimation Missing(string name) => new(name, .3);
}
