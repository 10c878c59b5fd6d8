using Wemble.Host;

namespace Wemble.Level;

/// <summary>Something the player would lose by giving up: medals, points, a streak. It is shown once before the heart goes.</summary>
/// <param name="Things">Makes the picture of it.</param>
sealed record LoseNotice(string Words, Func<Component> Things)
{
    /// <summary>If it was the last one, it is still seen while the heart goes.</summary>
    public bool Stays { get; init; }
}
