namespace Wemble.Clan;

/// <summary>Fetches a list from the server again. Only one request runs at a time. Calls during a request are ignored.</summary>
/// <param name="refresh">Sends the request.</param>
/// <param name="changed">Called when a request begins, and when it ends.</param>
sealed class ClanContentRefresher(Func<Task<ClanFailureResponse?>> refresh, Action? changed = null)
{
    public bool IsRefreshing { get; private set; }

    /// <summary>The failure of the last request. Null if it has succeeded.</summary>
    public ClanFailureResponse? Error { get; private set; }

    /// <summary>Makes a refresher and sends the first request at once.</summary>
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
