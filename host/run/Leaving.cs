namespace Wemble.Host;

/// <summary>How a game ends: the player closes the window, or the game itself does.</summary>
public sealed class Leaving
{
    /// <summary>Answers true when it asks the player first; it calls <see cref="Leave"/> when the player means it.</summary>
    public event Func<bool> AsksFirst = () => false;

    public bool IsMeant { get; private set; }

    /// <summary>The window's close button.</summary>
    public void Ask()
    {
        bool asks = false;
        foreach (var one in AsksFirst.GetInvocationList()) asks |= ((Func<bool>)one)();
        if (!asks) Leave();
    }

    public void Leave() => IsMeant = true;
}
