using Wemble.Ui;

namespace Wemble.Level;

/// <summary>One kind of thing that a win brings: on the card first, then on its way to its counter.</summary>
/// <param name="stock">What the player had before.</param>
public sealed class Prize(Picture picture, int stock, int won)
{
    public Picture Picture => picture;
    public int Won { get; set; } = won;

    /// <summary>The picture of a medal that hangs beside it.</summary>
    public string? Medal { get; init; }

    /// <summary>How much of it has reached the counter.</summary>
    public int Landed { get; set; }
    public int Shown => stock + Landed;

    public Counter Counter { get; set; } = null!;
    public Component OnCard { get; set; } = null!;
}
