namespace Wemble.Passes;

/// <summary>The short pass beside the season's. Nothing of it is stored as long as none is offered.</summary>
public sealed class MiniSeasonPassContainer : Pass
{
    public override int CollectedPoint { get; protected set; }
}
