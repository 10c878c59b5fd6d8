namespace Wemble.Inventory;

/// <summary>Ends the free time of boosters when it has run out.</summary>
public sealed class InfinitInventoryController : Component
{
    const int FramesBetweenChecks = 20;

    protected override void Started() => Begin(KeepChecking());

    static IEnumerator<Wait> KeepChecking()
    {
        InfiniteBooster[] boosters = [.. MainContainer.MetaInventory.InfiniteBoosters];  // PERF: walking an array makes no garbage
        while (true)
        {
            foreach (var booster in boosters)
                if (booster.HasRunOut) booster.Finish();
            yield return Wait.Frames(FramesBetweenChecks);
        }
    }
}
