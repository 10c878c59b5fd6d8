namespace Wemble.Inventory;

/// <summary>Ends infinite boosters when their time is up.</summary>
public sealed class InfinitInventoryController : Component
{
    const int FramesBetweenChecks = 20;

    protected override void Started() => Begin(KeepChecking());

    static IEnumerator<Wait> KeepChecking()
    {
        InfiniteBooster[] boosters = [.. MainContainer.MetaInventory.InfiniteBoosters];  // PERF: a loop over an array allocates nothing
        while (true)
        {
            foreach (var booster in boosters)
                if (booster.HasRunOut) booster.Finish();
            yield return Wait.Frames(FramesBetweenChecks);
        }
    }
}
