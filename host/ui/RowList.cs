using System.Numerics;

namespace Wemble.Host;

/// <summary>A row of a <see cref="RowList{T}"/>: its part, and a callback that makes the part show an item.</summary>
public readonly record struct ListRow<T>(Component Part, Action<T> Show);

/// <summary>
/// A scrolling list for many items. It makes only as many rows as fit into its window. Rows that scroll out at one end are used again at
/// the other end, for other items.
/// </summary>
/// <param name="rowHeight">The height of an item's row. In a list that scrolls sideways, its width.</param>
/// <param name="make">Makes a new row, which doesn't show an item yet.</param>
public sealed class RowList<T>(IEnumerable<T> items, Func<T, float> rowHeight, Func<ListRow<T>> make) : ScrollBox
{
    readonly List<T> items = [.. items];

    /// <summary>The results of <see cref="RowStart"/>.</summary>
    readonly List<float> rowStarts = [];
    bool areStartsKnown;

    /// <summary>The visible rows by the index of their item.</summary>
    readonly Dictionary<int, ListRow<T>> visibleRows = [];
    readonly Stack<ListRow<T>> spareRows = new();
    readonly List<int> rowsToHide = [];  // PERF: used only in LateFrame, which would otherwise make a new list in each frame

    /// <summary>The item to scroll to as soon as the size of the window is known.</summary>
    int? itemToScrollTo;

    public IReadOnlyList<T> Items => items;

    public void Replace(IEnumerable<T> newItems)
    {
        items.Clear();
        items.AddRange(newItems);
        Refresh();
    }

    /// <summary>Shows all items again. Must be called when one has changed.</summary>
    public void Refresh()
    {
        areStartsKnown = false;
        foreach (int index in visibleRows.Keys.ToArray()) HideRow(index);
    }

    /// <summary>Whether an item's row is completely inside the window.</summary>
    public bool IsFullyVisible(int index)
    {
        if (index < 0 || index >= items.Count) return false;
        return RowStart(index) >= ScrollPosition - 1 && RowStart(index + 1) <= ScrollPosition + WindowLength + 1;
    }

    /// <summary>
    /// Scrolls an item to the middle of the window, or as near to it as the list's ends allow. Can be called before the first layout.
    /// </summary>
    public void ScrollToItem(int index)
    {
        ContentLength = RowStart(items.Count);
        itemToScrollTo = WindowLength > 0 ? null : index;
        float start = RowStart(Math.Clamp(index, 0, items.Count));
        float end = RowStart(Math.Clamp(index + 1, 0, items.Count));
        ScrollTo((start + end - WindowLength) / 2);
    }

    /// <summary>Returns where the row of an item begins. <c>RowStart(items.Count)</c> is the length of all rows together.</summary>
    float RowStart(int index)
    {
        if (!areStartsKnown) FindRowStarts();
        return rowStarts[index];
    }

    void FindRowStarts()
    {
        areStartsKnown = true;
        rowStarts.Clear();
        float start = 0;
        foreach (var item in items)
        {
            rowStarts.Add(start);
            start += rowHeight(item);
        }
        rowStarts.Add(start);
    }

    /// <summary>Makes rows for the items that are inside the window, and hides all others.</summary>
    protected override void LateFrame()
    {
        var (first, end) = FindRowsInWindow();
        foreach (int index in visibleRows.Keys)
        {
            if (index < first || index >= end) rowsToHide.Add(index);
        }
        foreach (int index in rowsToHide) HideRow(index);
        rowsToHide.Clear();

        for (int i = first; i < end; i++)
        {
            if (!visibleRows.ContainsKey(i)) ShowRow(i);
        }
    }

    /// <summary>Returns the index of the first row in the window, and the index after the last one.</summary>
    (int First, int End) FindRowsInWindow()
    {
        float windowLength = WindowLength > 0 ? WindowLength : ExpectedWindowLength;
        float windowStart = ScrollPosition;
        float windowEnd = ScrollPosition + windowLength;

        if (itemToScrollTo != null)
        {
            // The first layout will still move the list a little, so the rows above and below the window are made too.
            windowStart -= windowLength;
            windowEnd += windowLength;
        }

        int first = RowAt(windowStart);
        int end = first;
        while (end < items.Count && RowStart(end) < windowEnd) end++;
        return (first, end);
    }

    /// <summary>Used before the first layout.</summary>
    float ExpectedWindowLength => IsSideways ? this.Layout().Width ?? 1920 : this.Layout().Height ?? 1080;

    int RowAt(float position)
    {
        if (!areStartsKnown) FindRowStarts();
        int index = rowStarts.BinarySearch(Math.Max(0, position));
        // If no row begins exactly there, BinarySearch returns the complement of the next row's index.
        return Math.Max(0, index >= 0 ? index : ~index - 1);
    }

    void ShowRow(int index)
    {
        if (!spareRows.TryPop(out var row)) row = MakeRow();
        row.Part.Object.Active = true;
        row.Show(items[index]);
        visibleRows[index] = row;
    }

    ListRow<T> MakeRow()
    {
        ListRow<T> row = default;
        // Add prepares a place for new parts, and then calls this function at once.
        Add(() =>
        {
            row = make();
            return [row.Part];
        });
        return row;
    }

    void HideRow(int index)
    {
        visibleRows.Remove(index, out var row);
        row.Part.Object.Active = false;
        spareRows.Push(row);
    }

    public override Vector2 Measure(AvailableSpace space)
    {
        ContentLength = RowStart(items.Count);
        float highest = 0;
        foreach (var (index, row) in visibleRows)
        {
            float length = RowStart(index + 1) - RowStart(index);
            var rowSpace = IsSideways
                ? new AvailableSpace(length, space.Height, IsWidthExact: true)
                : new(space.Width, length, IsWidthExact: true);
            // Every row must be measured before it is arranged, even if the list doesn't need its height.
            highest = Math.Max(highest, row.Part.Layout().Measure(rowSpace).Y);
        }
        return IsSideways ? new(Math.Min(space.Width, ContentLength), highest) : new(space.Width, Math.Min(space.Height, ContentLength));
    }

    protected override void PlaceContent()
    {
        if (itemToScrollTo is { } index) ScrollToItem(index);
        foreach (var (rowIndex, row) in visibleRows)
        {
            float start = RowStart(rowIndex);
            float length = RowStart(rowIndex + 1) - start;
            if (IsSideways) Place(row.Part.Layout(), start - ScrollPosition, 0, new(length, WindowSize.Y), WindowSize);
            else Place(row.Part.Layout(), 0, start - ScrollPosition, new(WindowSize.X, length), WindowSize);
        }
    }
}
