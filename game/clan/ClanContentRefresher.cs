namespace Wemble.Clan;

/// <summary>Fetches a list from the server again. Only one request runs at a time. Calls during a request are ignored.</summary>
/// <param name="refresh">Sends the request.</param>
/// <param name="changed">Called when a request begins, and when it ends.</param>
sealed class ClanContentRefresher(Func<Task<ClanFailureResponse?>> refresh, Action? changed = null)
{
    /// <summary>Whether something has changed on the server since the running request was sent.</summary>
    bool isOutdated;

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

    /// <summary>
    /// Call it after the player has changed something on the server. If a request is already running, another one follows, because the
    /// reply may lack the change.
    /// </summary>
    public void RefreshAfterChange()
    {
        isOutdated = IsRefreshing;
        TryRefreshContent();
    }

    async Task Refresh()
    {
        IsRefreshing = true;
        changed?.Invoke();
        try
        {
            do
            {
                isOutdated = false;
                Error = await refresh();
            }
            while (isOutdated);
        }
        finally { IsRefreshing = false; }
        changed?.Invoke();
    }
}
