namespace Wemble.Ui;

/// <summary>The waiting dialog, for as long as a call takes: <c>var gift = await Waiting.For(() => server.Ask(code));</c></summary>
public sealed class Waiting : IDisposable
{
    readonly PopupManager popups = MainContainer.PopupManager;

    Waiting() => Dialog = popups.ShowDialog<LoadingPopup>(LoadingPopup.Path, playWithSound: false);

    public LoadingPopup Dialog { get; }

    /// <summary>For routines and callbacks: <c>using var waiting = Waiting.Show();</c></summary>
    public static Waiting Show() => new();

    public static async Task<T> For<T>(Func<Task<T>> call)
    {
        using var waiting = Show();
        return await call();
    }

    /// <summary>Removes this very dialog, whatever has opened above it; nothing, if it has gone with its scene.</summary>
    public void Dispose()
    {
        if (!Dialog.IsGone) popups.RemoveDialog(Dialog);
    }
}
