namespace Wemble.Ui;

/// <summary>The message tab of the inbox, as <see cref="InboxManager"/> uses it.</summary>
public interface IInboxMessageTab
{
    /// <summary>Removes all rows and shows that there are no messages.</summary>
    void GotoEmptyMode();
    void ExitEmptyMode();

    /// <summary>Adds a row at the end.</summary>
    void InstantiateIntoInbox(Func<View> row);
}
