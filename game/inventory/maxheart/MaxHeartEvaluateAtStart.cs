namespace Wemble.Inventory;

/// <summary>Calculates and stores the maximum of hearts when a scene starts.</summary>
public sealed class MaxHeartEvaluateAtStart : Component
{
    protected override void Started() => Begin(Evaluate());

    static IEnumerator<Wait> Evaluate()
    {
        // Each MaxHeartIncreaseHandler finds its model at the end of the first frame. Wait one frame longer.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
