namespace Wemble.Host;

/// <summary>How a game ends: the player closes the window, or the game itself does.</summary>
public sealed class GameExit
{
    /// <summary>Answers true when it asks the player first; it calls <see cref="Quit"/> when the player means it.</summary>
    public event Func<bool> ConfirmWithPlayer = () => false;

    public bool IsRequested { get; private set; }

    /// <summary>The window's close button.</summary>
    public void OnWindowCloseButton()
    {
        bool asks = false;
        foreach (var one in ConfirmWithPlayer.GetInvocationList()) asks |= ((Func<bool>)one)();
        if (!asks) Quit();
    }

    public void Quit() => IsRequested = true;
}
