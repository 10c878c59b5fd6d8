namespace Wemble.Ui;

/// <summary>
/// Shows a dialog that asks the player to wait, while a call runs: <c>var gift = await Waiting.For(() => server.Ask(code));</c>
/// </summary>
public sealed class Waiting : IDisposable
{
    readonly PopupManager popups = MainContainer.PopupManager;

    Waiting() => Dialog = popups.ShowDialog<LoadingPopup>(LoadingPopup.Path, playWithSound: false);

    public LoadingPopup Dialog { get; }

    /// <summary>Shows the dialog until the result is disposed: <c>using var waiting = Waiting.Show();</c></summary>
    public static Waiting Show() => new();

    public static async Task<T> For<T>(Func<Task<T>> call)
    {
        using var waiting = Show();
        return await call();
    }

    /// <summary>Removes the dialog, even if another one has opened above it. It may already be gone, together with its scene.</summary>
    public void Dispose()
    {
        if (!Dialog.IsGone) popups.RemoveDialog(Dialog);
    }
}
