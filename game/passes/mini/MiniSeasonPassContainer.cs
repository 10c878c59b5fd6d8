using Wemble.Foundation;
using Wemble.Inventory;
using Wemble.Level;
using Wemble.LiveOps;
using Wemble.Meta;
using Wemble.Shop;
using Wemble.Ui;

namespace Wemble.Passes;

/// <summary>The short pass beside the season's. Nothing of it is stored as long as none is offered.</summary>
public sealed class MiniSeasonPassContainer : Pass
{
    public override int CollectedPoint { get; protected set; }
}
