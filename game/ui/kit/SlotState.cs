namespace Wemble.Ui;

/// <summary>What a <see cref="Slot"/> shows about its booster or tool.</summary>
public enum SlotState
{
    /// <summary>The player has none left. A plus offers more.</summary>
    Empty,
    InStock, Chosen,

    /// <summary>The player hasn't unlocked the item yet. The slot shows a lock in its place.</summary>
    Locked,

    /// <summary>The item is free for some time, so it is always chosen.</summary>
    Endless,

    /// <summary>The player gets the item for watching a video.</summary>
    ForVideo,
}
