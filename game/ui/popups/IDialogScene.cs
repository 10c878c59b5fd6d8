namespace Wemble.Ui;

/// <summary>
/// The scene behind the dialogs: the map or the level. The popup manager tells it when dialogs open and close, and passes the back key to
/// it while no dialog is open. It is a component on an object above the popup manager.
/// </summary>
public interface IDialogScene
{
    /// <summary>While true, the back key does nothing, not even in a dialog. For example, while a step of the story plays.</summary>
    bool IsBackKeyLocked { get; }

    /// <summary>
    /// The distance of the player's coins from the left edge of the screen, while a dialog shows them. A scene sets it if it has something
    /// else in the usual corner. Null: the coins stand in the corner where reading begins, as on the map.
    /// </summary>
    float? CoinBalanceFromLeft => null;

    /// <summary>Whether the player already sees the scene's own coin counter. Then dialogs don't need to show the coins.</summary>
    bool IsCoinCounterVisible => false;

    /// <summary>Called whenever a dialog opens or closes.</summary>
    /// <param name="hasOpened">False if one has closed. Others may still be open.</param>
    void OnDialogOpenedOrClosed(bool hasOpened);

    /// <summary>Called when a dialog has closed and no other request waits.</summary>
    void OnPopupQueueEmpty();

    void OnBackKeyWithoutDialog();
}
