using System.Numerics;

namespace Wemble.Ui;

/// <summary>Moves its object along a path, again and again.</summary>
/// <param name="controller">
/// The movement starts when this controller has played an animation, for example when its dialog has opened.
/// </param>
public sealed class ImagePathAnimation(MiniTweenController controller, params Vector3[] pathPoints) : Component
{
    public const int Endless = -1;

    public double moveDuration = 1, delayDurationBetweenEachPoint;
    public Ease easeType = Ease.Linear;
    /// <summary>How many times the object moves along the path.</summary>
    public int loopCount = Endless;

    protected override void Created()
    {
        if (pathPoints.Length == 0) return;
        Object.Position = pathPoints[0];
        controller.OnEnd += StartMoving;
    }

    protected override void Destroyed() => controller.OnEnd -= StartMoving;

    void StartMoving()
    {
        controller.OnEnd -= StartMoving;
        Begin(Move());
    }

    IEnumerator<Wait> Move()
    {
        for (int round = 0; loopCount == Endless || round < loopCount; round++)
            foreach (var point in pathPoints)
                yield return Wait.For(Object.MoveTo(point, moveDuration).With(easeType).After(delayDurationBetweenEachPoint));
    }
}
