namespace Wemble.Inventory;

/// <summary>Brings the stored maximum of hearts up to date when a scene starts.</summary>
public sealed class MaxHeartEvaluateAtStart : Component
{
    protected override void Started() => Begin(Evaluate());

    static IEnumerator<Wait> Evaluate()
    {
        // The scene's features take their models at the end of one frame: they must be there before.
        yield return Wait.EndOfFrame;
        yield return Wait.EndOfFrame;
        MainContainer.MaxHeartLogic.EvaluateAndSetMaxHeart();
    }
}
