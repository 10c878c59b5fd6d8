using Wemble.Ui;

namespace Wemble.Level;

/// <summary>
/// One kind of prize for a win, such as coins. It first stands on the card of the win dialog, and then flies to its counter.
/// </summary>
/// <param name="stock">How many the player had before the win.</param>
public sealed class Prize(Picture picture, int stock, int won)
{
    public Picture Picture => picture;
    public int Won { get; set; } = won;

    /// <summary>The number on the card of the win dialog. When a video has doubled the coins, it climbs to <see cref="Won"/>.</summary>
    public int ShownWon { get; set; } = won;

    /// <summary>The name of a medal's picture that is shown beside the prize. Null if there is none.</summary>
    public string? Medal { get; init; }

    /// <summary>How many have arrived at the counter.</summary>
    public int ArrivedCount { get; set; }

    /// <summary>The number on the counter.</summary>
    public int ShownStock => stock + ArrivedCount;

    public Counter Counter { get; set; } = null!;

    /// <summary>The prize's icon on the card of the win dialog.</summary>
    public Component CardIcon { get; set; } = null!;
}
