namespace Wemble.Ui;

public interface IInboxMessageTab
{
    /// <summary>Removes all rows, and says that there are none.</summary>
    void GotoEmptyMode();
    void ExitEmptyMode();

    /// <summary>As the last row.</summary>
    void InstantiateIntoInbox(Func<View> row);
}
