namespace Wemble.Level;

/// <summary>
/// One step of the win dialog, such as showing the reward. The steps are shown one after the other. Features add their own steps through
/// <see cref="AttemptSockets.WinSteps"/>.
/// </summary>
public abstract class BaseWinStep
{
    /// <summary>The dialog that shows this step.</summary>
    public WinPopup View { get; internal set; } = null!;

    /// <summary>
    /// Whether the step has something to show. Asked when the steps before it have ended, because they may change the answer.
    /// </summary>
    public virtual bool CanShowThisStep() => true;

    /// <summary>Shows the step. The next one begins when this routine ends.</summary>
    public abstract IEnumerator<Wait> Show();

    /// <summary>Whether the player wants to go on. A step that must be seen to its end can ignore this.</summary>
    protected bool IsSkipped { get; private set; }

    /// <summary>Called when the player presses the back key.</summary>
    public virtual void Skip() => IsSkipped = true;

    /// <summary>Called when the player taps anywhere on the dialog.</summary>
    public void SkipOnTouch() => IsSkipped = true;
}
