using System.Numerics;

namespace Wemble.Ui;

/// <summary>Carries its object from point to point, round and round.</summary>
/// <param name="controller">It sets off when this has played its preset.</param>
public sealed class ImagePathAnimation(MiniTweenController controller, params Vector3[] pathPoints) : Component
{
    public const int Endless = -1;

    public double moveDuration = 1, delayDurationBetweenEachPoint;
    public Ease easeType = Ease.Linear;
    public int loopCount = Endless;

    protected override void Created()
    {
        if (pathPoints.Length == 0) return;
        Object.Position = pathPoints[0];
        controller.OnEnd += SetOff;
    }

    protected override void Destroyed() => controller.OnEnd -= SetOff;

    void SetOff()
    {
        controller.OnEnd -= SetOff;
        Begin(Travel());
    }

    IEnumerator<Wait> Travel()
    {
        for (int pass = 0; loopCount == Endless || pass < loopCount; pass++)
            foreach (var point in pathPoints)
                yield return Wait.For(Object.MoveTo(point, moveDuration).With(easeType).After(delayDurationBetweenEachPoint));
    }
}
