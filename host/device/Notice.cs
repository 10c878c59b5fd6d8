namespace Wemble.Host;

/// <summary>A few words for a player who looks elsewhere. SAVE: the member names.</summary>
public sealed record Notice(int Id, string Channel, string Title, string Text, DateTimeOffset At);

/// <summary>Where the machine shows notices. Neither call may wait.</summary>
public interface INoticeBoard
{
    void Show(Notice notice);

    /// <summary>One that isn't shown is no fault.</summary>
    void Close(int id);
}
