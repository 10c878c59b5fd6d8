namespace Wemble.Board;

/// <summary>
/// Fires the specials that a combo has made, one after another. The level can't be won or lost before the last one has fired.
/// </summary>
public sealed class HitQueue(Grid grid)
{
    const double SecondsBetween = .7;
    readonly Queue<CellContent> waitingSpecials = new();
    bool isFiring;

    public void Append(CellContent item) => waitingSpecials.Enqueue(item);

    /// <summary>Begins to fire the waiting specials, unless this has begun already.</summary>
    public void StartFiring()
    {
        if (!isFiring) grid.Begin(FireAll());
    }

    IEnumerator<Wait> FireAll()
    {
        isFiring = true;
        using (grid.LevelManager.WinLocker.Hold(grid))
        {
            while (waitingSpecials.TryDequeue(out var item))
            {
                if (!item.CanHitBySpecialItem) continue;  // it has been fired or removed meanwhile
                item.Hit(HitType.SpecialItem, MatchType.None);
                yield return Wait.Seconds(SecondsBetween);
            }
        }
        isFiring = false;
    }
}
