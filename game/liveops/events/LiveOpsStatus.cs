namespace Wemble.LiveOps;

/// <summary>SAVE: the numbers.</summary>
public enum LiveOpsStatus { Inactive = 0, PreActive = 1, Active = 2, PostActive = 3, NoInternet = 4 }
