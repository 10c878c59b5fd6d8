namespace Wemble.Clan;

/// <summary>One refresh at a time; a wish for another meanwhile is dropped.</summary>
sealed class ClanContentRefresher(Func<Task<ClanFailureResponse?>> refresh, Action? changed = null)
{
    public bool IsRefreshing { get; private set; }

    /// <summary>Of the last attempt that has ended.</summary>
    public ClanFailureResponse? Error { get; private set; }

    public static ClanContentRefresher Started(Func<Task<ClanFailureResponse?>> refresh)
    {
        var refresher = new ClanContentRefresher(refresh);
        refresher.TryRefreshContent();
        return refresher;
    }

    public void TryRefreshContent()
    {
        if (!IsRefreshing) Run.Current.Watch(Refresh(), "refreshing a list of the teams");
    }

    async Task Refresh()
    {
        IsRefreshing = true;
        changed?.Invoke();
        try { Error = await refresh(); }
        finally { IsRefreshing = false; }
        changed?.Invoke();
    }
}
