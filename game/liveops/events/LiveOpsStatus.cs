namespace Wemble.LiveOps;

/// <summary>Whether an event is running. SAVE: don't change the numbers.</summary>
public enum LiveOpsStatus { Inactive = 0, PreActive = 1, Active = 2, PostActive = 3, NoInternet = 4 }
