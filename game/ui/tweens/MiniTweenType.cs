namespace Wemble.Ui;

/// <summary>The preset that a behaviour belongs to.</summary>
public enum MiniTweenType { Enter, Exit, Custom }
