namespace Wemble.Board;

/// <summary>Specials that a combo has made: they fire one after another, and the level waits for the last.</summary>
public sealed class HitQueue(Grid grid)
{
    const double SecondsBetween = .7;
    readonly Queue<CellContent> waiting = new();
    bool isRunning;

    public void Append(CellContent item) => waiting.Enqueue(item);

    public void Run()
    {
        if (!isRunning) grid.Begin(FireAll());
    }

    IEnumerator<Wait> FireAll()
    {
        isRunning = true;
        using (grid.LevelManager.WinLocker.Hold(grid))
            while (waiting.TryDequeue(out var item))
            {
                if (!item.CanHitBySpecialItem) continue;
                item.Hit(HitType.SpecialItem, MatchType.None);
                yield return Wait.Seconds(SecondsBetween);
            }
        isRunning = false;
        yield return Wait.Frame;
    }
}
