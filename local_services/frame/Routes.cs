namespace Wemble.LocalServices;

/// <summary>Every route is in one group, which says who may call it. A path without a leading slash lies under <see cref="Api"/>.</summary>
sealed class Routes
{
    public const string Api = "/v1/api/";

    public List<Route> All { get; } = [];

    /// <summary>Needs an access token; handlers may ask for the <see cref="Player"/>.</summary>
    public Group Players => new(this, Callers.Players);

    /// <summary>Needs a session of the game server; handlers may ask for the <see cref="GameUser"/>.</summary>
    public Group GameUsers => new(this, Callers.GameUsers);
    public Group Open => new(this, Callers.Anyone);

    /// <summary>For the browser: see <see cref="Page"/>.</summary>
    public Group Pages => new(this, Callers.Browsers);

    public sealed class Group(Routes routes, Callers callers)
    {
        public Route MapGet(string path, Delegate handler) => Map("GET", path, handler);
        public Route MapPost(string path, Delegate handler) => Map("POST", path, handler);
        public Route MapPut(string path, Delegate handler) => Map("PUT", path, handler);

        public Route Map(string method, string path, Delegate handler)
        {
            routes.All.Add(new(method, path.StartsWith('/') ? path : Api + path, callers, handler));
            return routes.All[^1];
        }
    }
}

enum Callers { Players, GameUsers, Anyone, Browsers }
