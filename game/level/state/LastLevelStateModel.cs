namespace Wemble.Level;

/// <summary>Tells other features whether the last level was won or lost.</summary>
public sealed class LastLevelStateModel
{
    bool lost, won;

    public event Action OnStateChange = () => { };

    public bool LoseLastLevel { get => lost; set => Change(ref lost, value); }
    public bool WinLastLevel { get => won; set => Change(ref won, value); }

    /// <summary>Called when a new level begins. Doesn't raise <see cref="OnStateChange"/>.</summary>
    public void ClearLastLevelState()
    {
        lost = false;
        won = false;
    }

    void Change(ref bool flag, bool value)
    {
        if (flag == value) return;
        flag = value;
        OnStateChange();
    }
}
