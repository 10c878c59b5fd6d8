namespace Wemble.Passes;

/// <summary>How a timed event stands for this player.</summary>
public enum EventState { NotActive = 0, PreActive = 1, Active = 2 }
