using System.Collections.Immutable;
using System.Numerics;
using Wemble.Host;

namespace Wemble.Board;

/// <summary>What is seen and heard of the board beside its items. The rules only say what happened.</summary>
public sealed class BoardLooks(Grid grid)
{
    internal void Build() { }

    /// <summary>A special has appeared.</summary>
    public void ItemCreated(Cell cell) => Throw("item-created", cell.Position);

    internal void TilePopped(SolidColor tile) => Throw(popOf[(int)tile.MatchType], tile.Object.Position);

    static readonly ImmutableArray<string> popOf = [.. Enumerable.Range(0, 6).Select(colour => $"tile-pop-{(MatchType)colour}".ToLowerInvariant())];

    public void BubbleChanged(Cell cell)
    {
        if (!cell.HasBubble) Throw("bubble-pop", cell.Position);
    }

    /// <summary>A burst at a place of the board's own space.</summary>
    public void Throw(string effect, Vector3 place) => grid.Items.Throw(effect, place);

    /// <summary>Whoever owns the camera steps back, to show what stands above the board, and comes near again.</summary>
    public event Action<bool> SteppedBack = _ => { };
    internal void StepBack(bool away) => SteppedBack(away);

    internal void PlaySound(string name, int rise) { }
}
