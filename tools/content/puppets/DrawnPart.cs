using System.Numerics;

namespace Wemble.ContentBuilder;

/// <summary>A part of a puppet's drawing: a picture of its own for each look.</summary>
/// <param name="Inside">The part whose group holds it; it moves with that one.</param>
sealed record DrawnPart(string Name, Vector2? Pivot, string Inside)
{
    /// <summary>By look, whole drawings with nothing but this part. The plain look has no name.</summary>
    public Dictionary<string, string> Looks { get; } = [];

    /// <summary>What lies above the parts inside a group belongs to the group's bone.</summary>
    public string Bone => Name.Split('~')[0];
}
