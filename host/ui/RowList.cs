using System.Numerics;

namespace Wemble.Host;

/// <summary>A part that can show any item of a list.</summary>
public readonly record struct ListRow<T>(Component Part, Action<T> Show);

/// <summary>A long list with as many parts as fit into its window: who leaves at one end comes back at the other.</summary>
/// <param name="rowHeight">Sideways it is the width.</param>
public sealed class RowList<T>(IEnumerable<T> items, Func<T, float> rowHeight, Func<ListRow<T>> make) : ScrollBox
{
    readonly List<T> items = [.. items];
    readonly List<float> tops = [];
    readonly Dictionary<int, ListRow<T>> shown = [];
    readonly Stack<ListRow<T>> spare = new();
    bool areTopsKnown;
    int? toShow;

    public IReadOnlyList<T> Items => items;

    public void Replace(IEnumerable<T> by)
    {
        items.Clear();
        items.AddRange(by);
        Refresh();
    }

    /// <summary>Says all rows anew: an item has changed.</summary>
    public void Refresh()
    {
        areTopsKnown = false;
        foreach (int index in shown.Keys.ToArray()) PutAway(index);
    }

    /// <summary>Whether all of a row lies in the window.</summary>
    public bool IsVisible(int index) => index >= 0 && index < items.Count && Top(index) >= Position - 1 && Top(index + 1) <= Position + WindowLength + 1;

    /// <summary>Brings a row to the middle, also before the list is first seen.</summary>
    public void Show(int index)
    {
        ContentLength = Top(items.Count);
        toShow = WindowLength > 0 ? null : index;
        ScrollTo(PositionOf(index));
    }

    /// <summary>The position at which a row lies in the middle, or as near as the ends allow: to glide there.</summary>
    public float PositionOf(int index) =>
        items.Count == 0 ? 0 : Math.Clamp((Top(Math.Clamp(index, 0, items.Count)) + Top(Math.Clamp(index + 1, 0, items.Count)) - WindowLength) / 2, 0, MaxPosition);

    /// <summary>Where a row begins; after the last: the height of all.</summary>
    float Top(int index)
    {
        if (!areTopsKnown)
        {
            areTopsKnown = true;
            tops.Clear();
            float top = 0;
            foreach (var item in items)
            {
                tops.Add(top);
                top += rowHeight(item);
            }
            tops.Add(top);
        }
        return tops[index];
    }

    protected override void LateFrame()
    {
        float height = WindowLength > 0 ? WindowLength : IsSideways ? this.Seat().Width ?? 1920 : this.Seat().Height ?? 1080;
        int first = FirstBelow(toShow == null ? Position : Position - height), end = first;
        while (end < items.Count && Top(end) < Position + height) end++;
        foreach (int index in shown.Keys)
            if (index < first || index >= end) leaving.Add(index);
        foreach (int index in leaving) PutAway(index);
        leaving.Clear();
        for (int i = first; i < end; i++)
            if (!shown.ContainsKey(i)) Bring(i);
    }

    readonly List<int> leaving = [];

    int FirstBelow(float position)
    {
        Top(0);
        int at = tops.BinarySearch(Math.Max(0, position));
        return Math.Max(0, at >= 0 ? at : ~at - 1);
    }

    void Bring(int index)
    {
        if (!spare.TryPop(out var row)) row = MakeRow();
        row.Part.Object.Active = true;
        row.Show(items[index]);
        shown[index] = row;
    }

    ListRow<T> MakeRow()
    {
        ListRow<T> row = default;
        Add(() =>
        {
            row = make();
            return [row.Part];
        });
        return row;
    }

    void PutAway(int index)
    {
        shown.Remove(index, out var row);
        row.Part.Object.Active = false;
        spare.Push(row);
    }

    public override Vector2 Measure(AvailableSpace room)
    {
        ContentLength = Top(items.Count);
        float highest = 0;
        foreach (var (index, row) in shown)
        {
            float length = Top(index + 1) - Top(index);
            highest = Math.Max(highest, row.Part.Seat().Measure(IsSideways ? new(length, room.Height, Exact: true) : new(room.Width, length, Exact: true)).Y);
        }
        return IsSideways ? new(Math.Min(room.Width, ContentLength), highest) : new(room.Width, Math.Min(room.Height, ContentLength));
    }

    protected override void PlaceContent()
    {
        if (toShow is { } wanted) Show(wanted);
        foreach (var (index, row) in shown)
            if (IsSideways) Place(row.Part.Seat(), Top(index) - Position, 0, new(Top(index + 1) - Top(index), WindowSize.Y), WindowSize);
            else Place(row.Part.Seat(), 0, Top(index) - Position, new(WindowSize.X, Top(index + 1) - Top(index)), WindowSize);
    }
}
