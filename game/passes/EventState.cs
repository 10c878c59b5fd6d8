namespace Wemble.Passes;

/// <summary>Whether a timed event runs for this player. PreActive: it is announced on the map, but hasn't begun.</summary>
public enum EventState { NotActive = 0, PreActive = 1, Active = 2 }
