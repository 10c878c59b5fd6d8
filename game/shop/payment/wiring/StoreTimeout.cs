namespace Wemble.Shop;

/// <summary>Limits how long the game waits for a store's reply.</summary>
static class StoreTimeout
{
    const int MaxSilentSeconds = 30;

    /// <summary>
    /// Waits for a reply. While the player looks at the store's payment sheet, in the game's window or in another one, the game waits
    /// without a limit. Afterwards the count of seconds begins at 0 again.
    /// </summary>
    /// <param name="resultIfSilent">The result if the store doesn't answer in time.</param>
    public static async Task<T> WaitFor<T>(this IStoreSdk store, Task<T> reply, T resultIfSilent)
    {
        var run = Run.Current;
        int silentSeconds = 0;
        while (!reply.IsCompleted && silentSeconds < MaxSilentSeconds)
        {
            await Task.WhenAny(reply, Task.Delay(TimeSpan.FromSeconds(1), run.Clock));
            bool isPlayerBusy = store.IsSheetOpen || run.Get<DeepLinkUtility>().IsPlayerInAnotherWindow;
            silentSeconds = isPlayerBusy ? 0 : silentSeconds + 1;
        }
        return reply.IsCompleted ? await reply : resultIfSilent;
    }
}
