namespace Wemble.Ui;

public enum YesNoMessageType
{
    Info = 0, Warn = 1, Alert = 2,
}
