namespace Wemble.Ui;

/// <summary>How serious the question of a <see cref="YesNoPopup"/> is. Alerts have a red text.</summary>
public enum YesNoMessageType
{
    Info = 0, Warn = 1, Alert = 2,
}
