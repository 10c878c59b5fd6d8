namespace Wemble.Shop;

/// <summary>How long a store may be silent before the game goes on without its answer.</summary>
static class Patience
{
    const int SilentSecondsAtMost = 30;

    /// <summary>While the player looks at the store's sheet, here or in a window of its own, it isn't silent.</summary>
    public static async Task<T> Await<T>(this IStoreSdk store, Task<T> answer, T silence)
    {
        var run = Run.Current;
        for (int silent = 0; !answer.IsCompleted && silent < SilentSecondsAtMost; silent = store.IsAskingHere || run.Get<DeepLinkUtility>().IsAway ? 0 : silent + 1)
            await Task.WhenAny(answer, Task.Delay(TimeSpan.FromSeconds(1), run.Clock));
        return answer.IsCompleted ? await answer : silence;
    }
}
