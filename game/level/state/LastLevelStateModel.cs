namespace Wemble.Level;

/// <summary>Tells other features how the last level ended.</summary>
public sealed class LastLevelStateModel
{
    bool lost, won;

    public event Action OnStateChange = () => { };

    public bool LoseLastLevel { get => lost; set => Change(ref lost, value); }
    public bool WinLastLevel { get => won; set => Change(ref won, value); }

    /// <summary>Quietly: a new level begins.</summary>
    public void ClearLastLevelState() => lost = won = false;

    void Change(ref bool flag, bool value)
    {
        if (flag == value) return;
        flag = value;
        OnStateChange();
    }
}
