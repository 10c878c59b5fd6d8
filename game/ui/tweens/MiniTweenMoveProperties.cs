/*
 * Holds the places of a movement; its timing and direction are inherited.
 */
using System.Numerics;
namespace Wemble.Ui;

public sealed record MiniTweenMoveProperties : MiniTweenBaseProperties
{
    public Vector3 Position { get; init; }
    /// <summary>
    /// Each behaviour decides what a relative position is counted from.
    /// </summary>
    public bool Relative { get; init; }
    public Vector3 CurrentPosition { get; init; }
}
