/*
 * Holds the scales of a scaling motion; its timing and direction are inherited.
 */
using System.Numerics;
namespace Wemble.Ui;

public sealed record MiniTweenScaleProperties : MiniTweenBaseProperties
{
    public Vector3 Scale { get; init; }
    /// <summary>
    /// Applied only if ManuallyHandleCurrent is set.
    /// </summary>
    public Vector3 CurrentScale { get; init; }
}
