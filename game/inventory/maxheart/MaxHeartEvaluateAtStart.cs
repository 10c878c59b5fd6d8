namespace Wemble.Inventory;

/// <summary>Calculates and stores the maximum of hearts when the map opens.</summary>
public sealed class MaxHeartEvaluateAtStart : Component
{
    protected override void Started() => Begin(Evaluate());

    static IEnumerator<Wait> Evaluate()
    {
        // Each MaxHeartIncreaseHandler creates its feature's bonus at the end of the first frame. Wait one frame longer.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
