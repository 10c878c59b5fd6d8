namespace Wemble.Ui;

/// <summary>
/// The scene behind the dialogs, the map or the level: it hears of them and has the back key while none is open. A component
/// above the popup manager.
/// </summary>
public interface IDialogScene
{
    /// <summary>While true the back key does nothing, not even in a dialog: a story step plays.</summary>
    bool IsBackKeyLocked { get; }

    /// <summary>True with each dialog that opens, false with each that closes, whether or not others are still open.</summary>
    bool IsShowingPopup { set; }

    /// <summary>
    /// Where the coins stand beside a dialog that asks for some: clear of what the scene shows in that corner, in both languages.
    /// Null: where reading begins, as the map's own.
    /// </summary>
    float? CoinBalanceFromLeft => null;

    /// <summary>The scene's own coins are in view, and count down what was paid.</summary>
    bool IsCoinCounterVisible => false;

    /// <summary>A dialog has closed and no other waits for its turn.</summary>
    void OnPopupQueueEmpty();

    void BackKeyWithoutDialog();
}
