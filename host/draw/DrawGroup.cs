using System.Runtime.InteropServices;

namespace Wemble.Host;

/// <summary>Entries that are sorted and drawn together. PERF: the same object is filled again in each frame.</summary>
sealed class DrawGroup
{
    readonly List<DrawEntry> entries = [];

    /// <summary>The block that groups the entries. Null for the outermost group.</summary>
    public Block? Block { get; private set; }

    /// <summary>Whether the group is drawn into a layer of its own, which then fades as a single picture.</summary>
    public bool IsFadingAsOne { get; private set; }
    public bool HasDepth { get; private set; }
    public int Count => entries.Count;

    public void Begin(Block? block, bool isFadingAsOne)
    {
        entries.Clear();
        Block = block;
        IsFadingAsOne = isFadingAsOne;
        HasDepth = block?.HasDepth ?? true;
    }

    public void Add(DrawEntry entry)
    {
        entry.Index = entries.Count;
        if (!HasDepth) entry.Depth = 0;
        entries.Add(entry);
    }

    /// <summary>The entries in drawing order. Reading this property sorts them.</summary>
    public ReadOnlySpan<DrawEntry> Sorted
    {
        get
        {
            var span = CollectionsMarshal.AsSpan(entries);
            span.Sort(DrawEntry.CompareOrder);
            return span;
        }
    }
}
