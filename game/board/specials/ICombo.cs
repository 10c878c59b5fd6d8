namespace Wemble.Board;

/// <summary>An item that touching specials turn into when the player taps them.</summary>
public interface ICombo
{
    /// <summary>Starts the combo's work.</summary>
    /// <param name="chain">The group of specials that it was made of.</param>
    void Launch(ChainInfo chain);
}
