namespace Wemble.Host;

/// <summary>The game ends when the player closes the window, or when the game itself calls <see cref="Quit"/>.</summary>
public sealed class GameExit
{
    /// <summary>
    /// Raised when the player closes the window. A handler returns true if it asks the player for confirmation first; it then calls
    /// <see cref="Quit"/> if the player confirms.
    /// </summary>
    public event Func<bool> ConfirmWithPlayer = () => false;

    /// <summary>Whether the game should end. The window's main loop stops then.</summary>
    public bool IsRequested { get; private set; }

    public void OnWindowCloseButton()
    {
        bool isPlayerAsked = false;
        foreach (var handler in ConfirmWithPlayer.GetInvocationList())  // raising the event would return only the last handler's answer
        {
            if (((Func<bool>)handler)()) isPlayerAsked = true;
        }
        if (!isPlayerAsked) Quit();
    }

    public void Quit() => IsRequested = true;
}
