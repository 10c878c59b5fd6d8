namespace Wemble.Level;

/// <summary>
/// One part of the celebration after a win. Steps come one after the other; each is asked when its turn comes, so its answer
/// reflects what the steps before it changed.
/// </summary>
public abstract class BaseWinStep
{
    /// <summary>The dialog that the step belongs to.</summary>
    public WinPopup View { get; internal set; } = null!;

    /// <summary>It has something to show now.</summary>
    public virtual bool CanShowThisStep() => true;

    /// <summary>The next step begins when this ends.</summary>
    public abstract IEnumerator<Wait> Show();

    /// <summary>The player wants to go on. Steps that take their time don't look at it.</summary>
    protected bool IsSkipped { get; private set; }

    /// <summary>The back key.</summary>
    public virtual void Skip() => IsSkipped = true;

    /// <summary>A tap, wherever it falls.</summary>
    public void SkipOnTouch() => IsSkipped = true;
}
