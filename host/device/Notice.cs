namespace Wemble.Host;

/// <summary>
/// A notification of the operating system, for a player who isn't looking at the game. SAVE: don't rename the members, because notices are
/// stored.
/// </summary>
/// <param name="Channel">The kind of notice. If several of one kind are due together, only the latest is shown.</param>
/// <param name="At">When it is due.</param>
public sealed record Notice(int Id, string Channel, string Title, string Text, DateTimeOffset At);

/// <summary>Shows notices with the operating system. The methods must return at once.</summary>
public interface INoticeBoard
{
    void Show(Notice notice);

    /// <summary>Removes a notice from the screen. Ignored if it isn't shown.</summary>
    void Close(int id);
}
