namespace Wemble.Passes;

/// <summary>The short pass beside the season's. Nothing of it is stored as long as none is offered.</summary>
public sealed class MiniSeasonPassContainer() : Pass("mini-medal")
{
    public override int CollectedPoint { get; set; }
}
