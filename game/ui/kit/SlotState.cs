namespace Wemble.Ui;

public enum SlotState
{
    /// <summary>None left: a plus offers more.</summary>
    Empty,
    InStock, Chosen,

    /// <summary>Not open yet: a lock instead of the thing.</summary>
    Closed,

    /// <summary>Free for some time, and so always chosen.</summary>
    Endless,

    /// <summary>To be had for watching a film.</summary>
    ForVideo,
}
