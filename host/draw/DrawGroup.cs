using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>What is sorted together; used again in each frame.</summary>
sealed class DrawGroup
{
    readonly List<DrawEntry> entries = [];

    public Block? Block { get; private set; }
    public bool IsLayer { get; private set; }
    public bool HasDepth { get; private set; }
    public int Count => entries.Count;

    public void Begin(Block? block, bool isLayer)
    {
        entries.Clear();
        Block = block;
        IsLayer = isLayer;
        HasDepth = block?.HasDepth ?? true;
    }

    public void Add(DrawEntry entry)
    {
        entry.Index = entries.Count;
        if (!HasDepth) entry.Depth = 0;
        entries.Add(entry);
    }

    public ReadOnlySpan<DrawEntry> Sorted
    {
        get
        {
            var span = CollectionsMarshal.AsSpan(entries);
            span.Sort(DrawEntry.InOrder);
            return span;
        }
    }
}
