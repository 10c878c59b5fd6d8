namespace Wemble.Level;

/// <summary>What giving up would cost, besides the heart. Each feature adds its notice when it is set up; places give the order.</summary>
public sealed class LoseNotices
{
    readonly SortedList<int, Func<LoseNotice>> makers = [];

    public void Add(int place, Func<LoseNotice> make) => makers.Add(place, make);

    internal Queue<LoseNotice> Make() => new(makers.Values.Select(make => make()));
}
